#pragma once

#include "ui/Image.h"

// The panda that is shown during auto-play. It slides in from beyond the right edge of the screen.
class TuoGuanAni : public Image {
 public:
  TuoGuanAni(Point shownAt, std::function<void()> onTouch);

  // Slides the panda in or out. If it is still sliding the other way, it is shown or hidden at once.
  void move(bool toShown);

 private:
  double m_slideDistance;  // distance from its place to the screen's right edge
  bool m_isShow = false;
};
