#pragma once

#include "core/Anim.h"
#include "table/TablePictures.h"

// Darkens the photo of the player who keeps the others waiting, and counts his seconds down. One second after
// 00 it calls `onTimeOut`.
class KickCountdown : public Image {
 public:
  KickCountdown(int seconds, std::function<void()> onTimeOut);
  int seconds() const { return m_seconds; }

 private:
  int m_seconds;
  TimerAnim m_kickTimeAnim;
};
