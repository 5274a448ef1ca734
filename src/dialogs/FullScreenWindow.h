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
};
