#pragma once

#include "core/Anim.h"
#include "data/GameConfig.h"
#include "ui/Image.h"

// A seat's speech bubble with one line. A line that is too long moves through it; then the bubble closes.
class ShowChatItem : public Image {
 public:
  ShowChatItem(LocalSeat seat, const std::string& msg);

  void standBy(Point avatar);

 private:
  LocalSeat m_seat;
  TimerAnim m_life;
};
