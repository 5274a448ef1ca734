#pragma once

#include "ui/Image.h"

// The panda that plays while the player is away. It waits beyond the right edge of the screen.
class TuoGuanAni : public Image {
 public:
  TuoGuanAni(Point shownAt, std::function<void()> onTouch);

  // Nothing happens when it is so already. One that is called back on its way is there at once.
  void move(bool toShown);

 private:
  double m_way;  // from its place to the edge
  bool m_isShow = false;
};
