#pragma once

#include "focus/TVComponent.h"

// The look of the widget that holds the remote's highlight. There is one look, so there is never a second lit
// widget.
class Highlight {
 public:
  // Moves the look here, and what scrolls, so that it is seen. Where it is already, its frame follows the
  // widget.
  void putOn(DrawingBase* widget, const TVComponent& record);
  void takeOff();

 private:
  void addFrameOver(DrawingBase& widget);
  void addFrameBehind(DrawingBase& widget);
  bool addGoldFrame(DrawingBase& widget);

  Ref<DrawingBase> m_widget;
  TVConfig::Style m_style = TVConfig::MOVE_SCALE_PIC;
  std::string m_file;
  Ref<DrawingBase> m_frame;
  std::function<void()> m_placeFrame;
};
