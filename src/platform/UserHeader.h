#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

// The player's name, picture and coins, as the screens show them at their top left.
struct UserHeader {
  Image* icon;
  Text *nickName, *moneyText;

  void show() const;
};

// True if the player is logged in. If not, shows the loading popup of a running login, or else asks whether
// to log in. If `cancelStr` is empty, the cancel button has its usual label.
bool enterGame(DrawingBase& screen, const std::string& cancelStr = "");
