#pragma once

#include "ui/Image.h"
#include "ui/Text.h"

// The player's name, picture and coins, as the screens show them at their top left.
struct UserRow {
  Image* icon;
  Text *nickName, *moneyText;

  void show() const;
};

// True if the player has logged in. If not, a popup on this screen asks whether he wants to. An empty
// `cancelStr` leaves the popup's usual label.
bool enterGame(DrawingBase& screen, const std::string& cancelStr = "");
