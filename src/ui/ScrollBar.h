#pragma once

#include "ui/Image.h"

// Shows along an edge which part of the content is in view, and fades when nothing moves.
class ScrollBar : public Image {
 public:
  ScrollBar(Direction direction, double width);

  void setWidth(double width);
  void setScrollPos(double frameLength, double viewLength, double offset);
  void fadeOut();

 private:
  Direction m_direction;
};
