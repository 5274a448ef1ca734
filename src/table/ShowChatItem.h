#pragma once

#include "core/Anim.h"
#include "data/GameConfig.h"
#include "ui/Image.h"

// A seat's speech bubble with one line of text, which scrolls if it is too long. It closes by itself.
class ShowChatItem : public Image {
 public:
  ShowChatItem(LocalSeat seat, const std::string& msg);

  void placeBeside(Point avatar);

 private:
  LocalSeat m_seat;
  TimerAnim m_closeTimer;
};
