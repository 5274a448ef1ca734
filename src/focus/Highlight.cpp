#include "focus/Highlight.h"

#include <algorithm>

#include "core/Stage.h"
#include "ui/Adapter.h"
#include "ui/EditField.h"
#include "ui/GroupNode.h"
#include "ui/Slider.h"
#include "ui/Switch.h"
#include "ui/TabView.h"
#include "ui/ViewPager.h"

namespace {
constexpr int kGrowthSlot = 1 << 20;  // no screen animates a button there
constexpr double kGrowth = 1.1, kWidestThatGrows = 400;
constexpr double kFrameGap = 14;                     // of a frame that keeps clear of its widget
constexpr double kFrameCorner = 24, kFrameGlow = 8;  // the glow lies outside the gold

void light(Text* label, bool lit) {
  if (!label) return;
  if (lit) return label->setTextColor(255, 255, 255);
  label->setTextColor(215, 255, 190);
}

// A field is only its text: what the player sees as the field is the plate under it. That may be light, so
// the frame keeps its distance.
DrawingBase* plateOf(DrawingBase& widget) {
  constexpr double kHighestPlate = 120;
  auto* plate = dynamic_cast<EditField*>(&widget) ? dynamic_cast<Image*>(widget.getParent()) : nullptr;
  return plate && plate->getSize().y <= kHighestPlate ? plate : nullptr;
}

// A list cuts off what reaches beyond its rows.
bool hasRoomToGrow(const DrawingBase& widget) {
  const auto* row = dynamic_cast<const RowView*>(widget.getParent());
  const bool fillsRow =
      dynamic_cast<const RowView*>(&widget) || (row && row->getSize().y <= widget.getSize().y);
  return !fillsRow && widget.getSize().x <= kWidestThatGrows;
}

// Grows with the frame that lies over it.
void growAvatar(Image& avatar, const Button& frame) {
  const Point size = frame.getSize(), corner = frame.getUnalignPos(), own = avatar.getUnalignPos();
  avatar.addPropScaleSolid(kGrowthSlot, kGrowth, kGrowth, kCenterXY, corner.x + size.x / 2 - own.x,
                           corner.y + size.y / 2 - own.y);
}

// Low buttons have round ends, and the frame follows them.
bool hasRoundEnds(const DrawingBase& widget) {
  constexpr double kHighest = 90, kLeastWidth = 1.5;  // the width in heights
  const Point size = widget.getSize();
  return dynamic_cast<const Button*>(&widget) && size.y <= kHighest && size.x > kLeastWidth * size.y;
}

// Of a button without a picture of its own, the player sees the only one on it.
DrawingBase& seenOf(DrawingBase& widget) {
  const std::vector<DrawingBase*> parts = widget.getChildren();
  const auto* button = dynamic_cast<const Button*>(&widget);
  const bool isSign = button && button->res().fileName() == "Common/blank.png" && parts.size() == 1 &&
                      dynamic_cast<Image*>(parts[0]);
  return isSign ? *parts[0] : widget;
}

Own<Image> goldFrame(bool isRound = false) {
  constexpr double kRoundEnd = 40;
  auto frame = isRound ? make<Image>("Common/focusPill.png", kRGBA8888, kFilterLinear,
                                     NinePatch{.left = kRoundEnd, .right = kRoundEnd})
                       : make<Image>("Common/focusFrame.png", kRGBA8888, kFilterLinear,
                                     NinePatch{kFrameCorner, kFrameCorner, kFrameCorner, kFrameCorner});
  frame->setPickable(false);
  return frame;
}

// What would cut a frame off, so that the frame has to lie beside it.
DrawingBase* windowOf(DrawingBase& widget) {
  if (dynamic_cast<Switch*>(&widget) || dynamic_cast<TabView*>(&widget)) return &widget;
  return dynamic_cast<ViewPager*>(widget.getParent());
}

Rect withLabels(const GroupItem& item) {
  Point from, to = item.getSize();
  for (const DrawingBase* label : item.getChildren()) {
    const Point at = label->getUnalignPos(), size = label->getSize();
    from = {std::min(from.x, at.x), std::min(from.y, at.y)};
    to = {std::max(to.x, at.x + size.x + kFrameGlow), std::max(to.y, at.y + size.y)};
  }
  return {from.x, from.y, to.x - from.x, to.y - from.y};
}
}  // namespace

void Highlight::putOn(DrawingBase* widget, const TVComponent& record) {
  if (m_widget == widget && m_style == record.componentStyle && m_file == record.chosenFile) return;
  takeOff();
  m_widget = widget, m_style = record.componentStyle, m_file = record.chosenFile;
  Stage::getInstance().setFocused(widget);

  switch (m_style) {
    case TVConfig::NOT_MOVE_ONLY_CLICK:
    case TVConfig::NO_MOVE_ONLY_CLICK_INROOM:
      return;
    case TVConfig::MOVE_COMMON:
      return layFrameOver(*widget);
    case TVConfig::MOVE_FRAME:
      if (auto* item = dynamic_cast<GroupItem*>(widget)) return layFrameClearOf(withLabels(*item), *item);
      if (const DrawingBase* window = windowOf(*widget); window && window->getParent()) {
        const Point at = window->getUnalignPos(), size = window->getSize();
        return layFrameClearOf({at.x, at.y, size.x, size.y}, *window->getParent());
      }
      if (DrawingBase* plate = plateOf(*widget)) return layFrameRound(*plate, 2 * kFrameGlow);
      if (!hasRoomToGrow(*widget)) return layFrameRound(*widget, 0);
      layFrameRound(seenOf(*widget), kFrameGlow);
      break;
    case TVConfig::MOVE_CLICK:
      if (record.page && m_file.empty()) layFrameRound(*widget, 0);
      break;
    case TVConfig::MOVE_SCALE_BG:
      layFrameBehind(*widget);
      break;
    case TVConfig::MOVE_SCALE_PIC:
      if (auto* image = dynamic_cast<Image*>(widget)) image->setCover(Image::kChosen, m_file);
      if (auto* button = dynamic_cast<Button*>(widget)) {
        light(button->movingText.get(), true);
        if (button->headImg) growAvatar(*button->headImg, *button);
      }
      break;
    case TVConfig::VOICE_MUSIC_MOVE:
      if (auto* slider = dynamic_cast<Slider*>(widget)) slider->background().setCover(Image::kChosen, m_file);
      break;
    default:
      break;
  }
  widget->addPropScaleSolid(kGrowthSlot, kGrowth, kGrowth, kCenterDrawing);
}

void Highlight::layFrameOver(DrawingBase& widget) {
  if (!widget.getParent()) return;
  auto frame = make<Image>(m_file.empty() ? "Common/headShade.png" : m_file);
  frame->setColor(255, 0, 255);
  frame->setSize(widget.getSize().x, widget.getSize().y);
  frame->setPos(widget.getPos().x, widget.getPos().y);
  frame->setAlign(widget.getAlign());
  m_frame = widget.getParent()->addChild(std::move(frame));
}

void Highlight::layFrameRound(DrawingBase& widget, double beyond) {
  Own<Image> frame = goldFrame(hasRoundEnds(widget));
  frame->setSize(widget.getSize().x + 2 * beyond, widget.getSize().y + 2 * beyond);
  frame->setAlign(kAlignCenter);
  m_frame = widget.addChild(std::move(frame));
}

void Highlight::layFrameClearOf(const Rect& place, DrawingBase& parent) {
  m_frame = parent.addChild(goldFrame());
  m_frame->setPos(place.x - kFrameGap, place.y - kFrameGap);
  m_frame->setSize(place.w + 2 * kFrameGap, place.h + 2 * kFrameGap);
}

void Highlight::layFrameBehind(DrawingBase& widget) {
  DrawingBase* parent = widget.getParent();
  if (!parent) return;
  auto frame = make<Image>(m_file);
  frame->setPos(widget.getPos().x - 35, widget.getPos().y - 20);
  frame->setAlign(widget.getAlign());
  // Out and in again, the widget comes to stand over the frame and over its siblings.
  Own<DrawingBase> lit = parent->removeChild(&widget);
  m_frame = parent->addChild(std::move(frame));
  parent->addChild(std::move(lit));
}

void Highlight::takeOff() {
  if (m_frame) m_frame->removeFromSuper();
  DrawingBase* widget = m_widget.get();
  m_widget = {};
  if (!widget) return;
  if (Stage::getInstance().focused() == widget) Stage::getInstance().setFocused(nullptr);
  widget->removeProp(kGrowthSlot);
  if (auto* slider = dynamic_cast<Slider*>(widget)) slider->background().setCover(Image::kChosen, "");
  if (auto* image = dynamic_cast<Image*>(widget)) image->setCover(Image::kChosen, "");
  if (auto* button = dynamic_cast<Button*>(widget)) {
    light(button->movingText.get(), false);
    if (button->headImg) button->headImg->removeProp(kGrowthSlot);
  }
}
