#pragma once

#include <string>

#include "ui/Text.h"

// The colours and sizes of docs/looks.md.
namespace Looks {
struct Colour {
  double r, g, b;
};
inline constexpr Colour kCream{255, 246, 224};  // text on green
inline constexpr Colour kSage{191, 216, 202};   // quiet text on green
inline constexpr Colour kLightGold{255, 231, 160}, kGold{244, 201, 93};
inline constexpr Colour kInk{59, 38, 16};  // text on gold, cream or ivory
inline constexpr Colour kRed{200, 53, 43};

inline constexpr double kNoteSize = 22, kTextSize = 26, kNameSize = 32, kTitleSize = 40, kFigureSize = 56;

// A line of text in a box of its parent. A box side of 0 is as long as the text.
inline Own<Text> text(const std::string& line, double size, Colour colour = kCream, Rect box = {},
                      Align align = kAlignLeft) {
  auto made = make<Text>(line, box.w, box.h, align, "", size, colour.r, colour.g, colour.b);
  made->setPos(box.x, box.y);
  return made;
}

// Writes a line in the middle of a button or a plate.
inline Text* label(DrawingBase& on, const std::string& line, double size = kNameSize,
                   Colour colour = kCream) {
  return on.addChild(text(line, size, colour, {0, 0, on.getSize().x, on.getSize().y}, kAlignCenter));
}

// Texts such as "loading" fade in only after this time, so that they do not flash up in a short wait.
inline constexpr double kShowDelay = 300;  // milliseconds
inline constexpr int kDelaySlot = 1;
inline void showAfterDelay(DrawingBase& words) {
  constexpr double kFade = 150;
  words.removeProp(kDelaySlot);
  words.addPropTransparency(kDelaySlot, kAnimNormal, kFade, kShowDelay, 0, 1);
}
}  // namespace Looks
