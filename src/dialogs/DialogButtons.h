#pragma once

#include "ui/Button.h"

// Enables or disables a button whose picture consists of three pieces, and greys them if it is disabled.
inline void enableSlicedButton(Button& button, bool enable) {
  button.setEnable(enable, false);
  for (const char* name : {"Image3", "Image4", "Image5"}) {
    Image& piece = *button.need<Image>(name);
    piece.setFile(piece.res().fileName(), kRGBGray);
    piece.setIsGray(!enable);
  }
}
