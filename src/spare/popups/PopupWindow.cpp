#include "popups/PopupWindow.h"

#include "core/SceneLoader.h"

namespace {
enum Slot { kFadeSlot = 1, kMoveSlot };
constexpr double kQuick = 300, kSlow = 500;  // milliseconds
}  // namespace

PopupWindow::PopupWindow(const std::string& layout)
    : m_root(addChild(SceneLoader::load(layoutNamed(layout)))) {
  setVisible(false);
  setLevel(s_level);
  cover->setFile("common/shade.png");
  m_root->setAlign(kAlignCenter);
  swallowTouches(*m_root);
  EventDispatcher::getInstance().registerEvent(kClosePopupWindows, this, &PopupWindow::hide);
}

void PopupWindow::show(PopupWindowStyle style, bool withShade) {
  const bool wasShowing = m_isShow;
  m_style = style;
  EventDispatcher& events = EventDispatcher::getInstance();
  events.dispatch(kClosePopupWindows);
  if (wasShowing) return;
  m_isShow = true;
  cover->setVisible(withShade);
  CustomNode::show();
  animate(style, true, [this, &events] { events.dispatch(kShowPopupWindows, this); });
}

void PopupWindow::hidden(PopupWindowStyle style) {
  if (!std::exchange(m_isShow, false)) return;
  cover->setVisible(false);
  animate(style, false, [this] { onHiddenEnd(); });
}

void PopupWindow::onHiddenEnd() {
  for (const Ref<DrawingBase>& drawing : std::exchange(shieldTouchList, {}))
    if (drawing) drawing->setPickable(true);
  CustomNode::hide();
}

void PopupWindow::animate(PopupWindowStyle style, bool comes, std::function<void()> end) {
  stopAnimation();
  const double from = comes ? 0 : 1, to = 1 - from;
  const double above = -(getSize().y + m_root->getSize().y) / 2;
  AnimBase* value = nullptr;
  switch (style) {
    case PopupWindowStyle::NORMAL:
      return end();
    case PopupWindowStyle::POPUP:
      m_root->addPropScale(kMoveSlot, kAnimNormal, kQuick, 0, from, to, from, to, kCenterDrawing);
      value = m_root->addPropTransparency(kFadeSlot, kAnimNormal, kQuick, 0, from, to);
      break;
    case PopupWindowStyle::FADE:
      value = m_root->addPropTransparency(kFadeSlot, kAnimNormal, kSlow, 0, from, to);
      break;
    case PopupWindowStyle::TRANSLATE:
      value =
          m_root->addPropTranslate(kMoveSlot, kAnimNormal, kQuick, 0, {}, {}, above * to, above * from)[1];
      break;
  }
  value->setEvent(this, [this, end = std::move(end)](int) {
    stopAnimation();
    end();
  });
}

void PopupWindow::stopAnimation() {
  m_root->removeProp(kFadeSlot);
  m_root->removeProp(kMoveSlot);
}

void PopupWindow::shieldTouch(const std::vector<DrawingBase*>& drawings) {
  for (DrawingBase* drawing : drawings) {
    drawing->setPickable(false);
    shieldTouchList.emplace_back(drawing);
  }
}

void PopupWindow::execDelegate(const std::string& name) {
  if (m_isShow) m_delegate.call(name);
}
