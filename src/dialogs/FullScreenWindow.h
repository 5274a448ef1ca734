#pragma once

#include <string>

#include "dialogs/CustomNode.h"

// A window that fills the screen: the bar at its top has the return button, and room for tabs or a title.
// Hiding ends it.
class FullScreenWindow : public CustomNode {
 public:
  static constexpr double kBarHeight = 98;

  explicit FullScreenWindow(const std::string& title = "");

 protected:
  // Lays a layout of assets/view over what is there.
  DrawingBase* addLayout(const std::string& name);
  // What lies below the bar moves down by this, so that it stands in the middle of a screen that is higher
  // than the layouts.
  static double pageShift();
  // The same with a layout whose "sub_part" lies below the bar. Gives that part.
  DrawingBase* addPageLayout(const std::string& name);
};
