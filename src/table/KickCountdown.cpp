#include "table/KickCountdown.h"

KickCountdown::KickCountdown(int seconds, std::function<void()> onTimeOut)
    : Image("Common/zhezhao.png"), m_seconds(seconds) {
  setFillParent(true, true);
  TwoDigits* digits = addChild(make<TwoDigits>());
  digits->setTimeText(seconds);
  m_kickTimeAnim = callEvery(1000, this, [this, digits, onTimeOut = std::move(onTimeOut)](int) {
    if (m_seconds > 0) return digits->setTimeText(--m_seconds);
    close();
    onTimeOut();
  });
}
