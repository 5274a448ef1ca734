#pragma once

#include "core/Anim.h"
#include "table/TablePictures.h"

// Darkens the photo of the player who keeps the others waiting, and counts his seconds down. A second after
// 00 his time is up.
class KickCountdown : public Image {
 public:
  KickCountdown(int seconds, std::function<void()> onTimeOut);
  int seconds() const { return m_seconds; }

 private:
  int m_seconds;
  TimerAnim m_kickTimeAnim;
};
