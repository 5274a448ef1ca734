#pragma once

#include "ui/Image.h"

// The panda that is shown during auto-play. It slides in from beyond the right edge of the screen.
class TuoGuanAni : public Image {
 public:
  TuoGuanAni(Point shownAt, std::function<void()> onTouch);

  // Slides it in or out. If it is still sliding the other way, it is shown or hidden at once.
  void move(bool toShown);

 private:
  double m_way;  // from its place to the edge
  bool m_isShow = false;
};
