#pragma once

#include <string>

#include "dialogs/CustomNode.h"

// A window that fills the screen. The bar at its top has the return button, and room for tabs or a title.
// Hiding closes the window.
class FullScreenWindow : public CustomNode {
 public:
  static constexpr double kBarHeight = 98;

  explicit FullScreenWindow(const std::string& title = "");

 protected:
  // Adds a layout of assets/view on top of the others, and returns it.
  DrawingBase* addLayout(const std::string& name);
  // Returns how far to lower the part below the bar, to centre it in its space on a screen that is taller
  // than the layouts.
  static double pageShift();
  // Adds a layout whose "sub_part" belongs below the bar, moves that part by pageShift() and returns it.
  DrawingBase* addPageLayout(const std::string& name);
};
