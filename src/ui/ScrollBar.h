#pragma once

#include "ui/Image.h"
#include "ui/UIConfig.h"

// Shows along an edge which part of the content is in view, and fades when nothing moves.
class ScrollBar : public Image {
 public:
  ScrollBar(Direction direction, double width);

  void setWidth(double width);
  // Places the bar. `frameStart` is where the visible frame begins within the widget.
  void setScrollPos(double frameStart, double frameLength, double viewLength, double offset);
  void fadeOut();

  UIConfig::ScrollBarTuning tuning = UIConfig::current().scrollBar;

 private:
  Direction m_direction;
};
