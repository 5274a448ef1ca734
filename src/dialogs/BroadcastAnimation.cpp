#include "dialogs/BroadcastAnimation.h"

#include "dialogs/BroadcastMsgManager.h"

namespace {
constexpr int kScrollSlot = 1;
constexpr int kBarLevel = 500;  // above the drawings that the screen adds to its layout
constexpr double kMargin = 5, kGap = 35;
constexpr double kPerUnit = 10;  // milliseconds to scroll by one layout unit
}  // namespace

BroadcastAnimation::BroadcastAnimation(DrawingBase& viewNode, DrawingBase& bar, const Look& look)
    : m_bar(&bar),
      m_textView(viewNode.addChild(make<Text>("", 0, 0, kAlignLeft, "", look.fontSize, 255, 255, 255))) {
  viewNode.setFillParent(true, false);
  viewNode.setClip(look.left, 0, bar.getSize().x - look.left - kMargin, bar.getSize().y);
  m_textView->setAlign(kAlignLeft);
  bar.setTransparency(look.barAlpha);
  bar.setLevel(kBarLevel);
  bar.setVisible(false);
  EventDispatcher::getInstance().registerEvent(BroadcastMsgManager::updateSceneEvent, this,
                                               &BroadcastAnimation::onMessages);
}

void BroadcastAnimation::onClose() {
  if (m_bar) m_bar->setVisible(false);
  if (m_textView) m_textView->removeFromSuper();
}

void BroadcastAnimation::play() {
  m_paused = false;
  onMessages();
}

void BroadcastAnimation::onMessages() {
  if (m_bar && !m_bar->getVisible()) next();
}

void BroadcastAnimation::next() {
  m_textView->removeProp(kScrollSlot);
  const auto msg = m_paused ? std::nullopt : BroadcastMsgManager::getInstance().pop();
  m_bar->setVisible(msg.has_value());
  if (!msg) return;
  m_textView->setText(*msg, 0, 0);
  const double start = m_bar->getSize().x, end = -m_textView->getSize().x - kGap;
  m_textView->addPropTranslate(kScrollSlot, kAnimNormal, (start - end) * kPerUnit, 0, start, end, {}, {})[0]
      ->setEvent(this, [this](int) { next(); });
}
