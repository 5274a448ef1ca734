#include "focus/Highlight.h"

#include "core/Stage.h"
#include "ui/Slider.h"

namespace {
constexpr int kSlot = 1 << 20;  // of the growth: no screen animates a button there
constexpr double kGrowth = 1.1;

// What lies on a button changes with it.
void dressButton(Button& button, bool lit) {
  if (button.movingText) lit ? button.movingText->setTextColor(255, 255, 255) : button.movingText->setTextColor(215, 255, 190);
  if (!button.headImg) return;
  const Point size = button.getSize(), pos = button.getPos();
  lit ? button.headImg->setSize(size.x - 20, size.y - 20) : button.headImg->setSize(size.x - 4, size.y - 10);
  lit ? button.headImg->setPos(pos.x + 10, pos.y + 8) : button.headImg->setPos(pos.x + 2, pos.y + 2);
}
}  // namespace

void Highlight::putOn(DrawingBase* widget, const TVComponent& record) {
  if (m_widget == widget && m_style == record.componentStyle && m_file == record.chosenFile) return;
  takeOff();
  m_widget = widget, m_style = record.componentStyle, m_file = record.chosenFile;
  Stage::getInstance().setFocused(widget);

  switch (m_style) {
    case TVConfig::NOT_MOVE_ONLY_CLICK:
    case TVConfig::NO_MOVE_ONLY_CLICK_INROOM: return;
    case TVConfig::MOVE_COMMON: return layFrameOver(*widget);
    case TVConfig::MOVE_SCALE_BG: layFrameBehind(*widget); break;
    case TVConfig::MOVE_SCALE_PIC:
      if (auto* image = dynamic_cast<Image*>(widget)) image->setCover(Image::kChosen, m_file);
      if (auto* button = dynamic_cast<Button*>(widget)) dressButton(*button, true);
      break;
    case TVConfig::VOICE_MUSIC_MOVE:
      if (auto* slider = dynamic_cast<Slider*>(widget)) slider->background().setCover(Image::kChosen, m_file);
      break;
    default: break;
  }
  widget->addPropScaleSolid(kSlot, kGrowth, kGrowth, kCenterDrawing);
}

void Highlight::layFrameOver(DrawingBase& widget) {
  if (!widget.getParent()) return;
  auto frame = make<Image>(m_file);
  frame->setSize(widget.getSize().x, widget.getSize().y);
  frame->setPos(widget.getPos().x, widget.getPos().y);
  frame->setAlign(widget.getAlign());
  m_frame = widget.getParent()->addChild(std::move(frame));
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
  widget->removeProp(kSlot);
  if (auto* slider = dynamic_cast<Slider*>(widget)) slider->background().setCover(Image::kChosen, "");
  if (auto* image = dynamic_cast<Image*>(widget)) image->setCover(Image::kChosen, "");
  if (auto* button = dynamic_cast<Button*>(widget); button && m_style == TVConfig::MOVE_SCALE_PIC)
    dressButton(*button, false);
}
