#pragma once

#include "focus/TVComponent.h"

// Shows the remote's highlight, on one widget at a time.
class Highlight {
 public:
  // Moves the highlight to the widget and scrolls the widget into view. If the highlight is already there,
  // only its frame is fitted to the widget again.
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
