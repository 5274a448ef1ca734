#pragma once

#include <array>
#include <string>

// Defaults for new widgets. To restore a built-in value, assign it from a new UIConfig.
struct UIConfig {
  static UIConfig& current() {
    static UIConfig config;
    return config;
  }

  struct Field {
    std::string hintText = " ";
    std::array<double, 3> hintTextColor{128, 128, 128};
    double maxClickOffset = 5;  // how far a finger may travel and still tap
  } editText, editTextView;

  struct List {
    double scrollBarWidth = 8;  // below 1: no bar
    double maxClickOffset = 5;
  } tableView, listView, viewPager{.scrollBarWidth = 0};
  double scrollViewScrollBarWidth = 8, textViewScrollBarWidth = 8;

  struct ScrollBarTuning {
    double invisibleTime = 300;  // milliseconds that the bar takes to fade out
    double smallestLength = 8;
  } scrollBar;
  std::string scrollBarImage = "ui/scroll.png";

  struct ScrollerTuning {
    int flippingFrames = 20;            // below 1: no flips
    double flippingSpeedFactor = 0.01;  // flip speed (per frame) / finger speed (per second)
    double flippingOverFactor = 0.3;    // limit for pulling past the ends, as a part of the frame's length
    int reboundFrames = 20;  // below 1: nothing springs back, and nothing can be pulled past its ends
    double unitTurningFactor = 0.35;  // a motion that has covered this part of a row goes on to its far edge
  } scroller;

  std::string sliderBgImage = "ui/sliderBg.png";
  std::string sliderFgImage = "ui/sliderFg.png";
  std::string sliderButtonImage = "ui/sliderBtn.png";

  // Unchecked and checked.
  std::array<std::string, 2> checkBoxImages{"ui/checkBox1.png", "ui/checkBox2.png"};
  std::array<std::string, 2> radioButtonImages{"ui/radioButton1.png", "ui/radioButton2.png"};

  std::string switchOnImage = "ui/switchOn.png";
  std::string switchOffImage = "ui/switchOff.png";
  std::string switchButtonImage = "ui/switchButton.png";
};

// The picture that was given, or the default.
inline const std::string& orDefault(const std::string& file, const std::string& otherwise) {
  return file.empty() ? otherwise : file;
}
