#pragma once

#include "ui/Button.h"

// A button of three pieces.
inline void enablePieced(Button& button, bool enable) {
  button.setEnable(enable, false);
  for (const char* name : {"Image3", "Image4", "Image5"}) {
    Image& piece = *button.need<Image>(name);
    piece.setFile(piece.res().fileName(), kRGBGray);
    piece.setIsGray(!enable);
  }
}
