#pragma once

#include "focus/TVComponent.h"

// The look of the widget that holds the remote's highlight. There is one look, so there is never a second lit
// widget.
class Highlight {
 public:
  // Moves the look here, unless it is here already.
  void putOn(DrawingBase* widget, const TVComponent& record);
  void takeOff();

 private:
  // A picture of its own in the widget's parent.
  void layFrameOver(DrawingBase& widget);
  void layFrameRound(DrawingBase& widget, double beyond);
  void layFrameClearOf(const Rect& place, DrawingBase& parent);
  void layFrameBehind(DrawingBase& widget);

  Ref<DrawingBase> m_widget;
  TVConfig::Style m_style = TVConfig::MOVE_SCALE_PIC;
  std::string m_file;
  Ref<DrawingBase> m_frame;
};
