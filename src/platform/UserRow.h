#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

// The player's name, picture and purse, as the screens show them at their top left.
struct UserRow {
  Image* icon;
  Text *nickName, *moneyText;

  void show() const;
};

// True when the player has logged in. If not, he is asked over this screen whether he wants to; without
// a word for "no" the dialog has its usual one.
bool enterGame(DrawingBase& screen, const std::string& cancelStr = "");
