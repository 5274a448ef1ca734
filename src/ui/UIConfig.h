#pragma once

#include <array>
#include <string>

// What new widgets take where nobody says otherwise. A setting gets its built-in value back by assignment
// from a fresh UIConfig.
struct UIConfig {
  static UIConfig& current() {
    static UIConfig config;
    return config;
  }

  std::string hintText = " ";
  std::array<double, 3> hintTextColor{128, 128, 128};
  double maxClickOffset = 5;  // how far a finger may travel and still tap

  double scrollBarWidth = 8;  // below 1: none
  double scrollViewScrollBarWidth = 8;
  std::string scrollBarImage = "ui/scroll.png";
  double scrollBarInvisibleTime = 300;  // milliseconds of fading
  double scrollBarSmallestLength = 8;

  int flippingFrames = 20;
  double flippingSpeedFactor = 0.01;  // layout units a frame, of units a second
  double flippingOverFactor = 0.3;    // how far content can be pulled past its ends, of the frame's length
  int reboundFrames = 20;
  double unitTurningFactor = 0.35;  // how far into the next unit a motion must carry to end there

  std::string sliderBgImage = "ui/sliderBg.png";
  std::string sliderFgImage = "ui/sliderFg.png";
  std::string sliderButtonImage = "ui/sliderBtn.png";
};
