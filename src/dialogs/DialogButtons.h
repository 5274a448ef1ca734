#pragma once

#include "focus/TVComponent.h"

// Where the arrows lead from a button.
struct Ways {
  DrawingBase *left = nullptr, *right = nullptr, *up = nullptr, *down = nullptr;
};

// The records of the buttons that all dialogs have: the wide ones, and the round one that closes.

inline constexpr const char* kButtonChosen = "Common/button_chosen.png";
inline constexpr const char* kButtonPressed = "Common/button_pressed.png";

inline TVComponent buttonComponent(int id, Button* button, const Ways& ways) {
  return {.ownObj = button,
          .leftObj = ways.left,
          .rightObj = ways.right,
          .upObj = ways.up,
          .downObj = ways.down,
          .componentID = id,
          .pressedFile = kButtonPressed,
          .chosenFile = kButtonChosen};
}

inline TVComponent closeComponent(int id, Button* button, const Ways& ways) {
  TVComponent record = buttonComponent(id, button, ways);
  record.pressedFile = "Common/close_pressed.png";
  record.chosenFile = "Common/close_chosen.png";
  return record;
}

// For a button of three pieces, which grey tells enough.
inline void enablePieced(Button& button, bool enable) {
  button.setEnable(enable, Button::kKeepsColour);
  for (const char* name : {"Image3", "Image4", "Image5"}) {
    Image& piece = *button.need<Image>(name);
    piece.setFile(piece.res().fileName(), kRGBGray);
    piece.setIsGray(!enable);
  }
}
