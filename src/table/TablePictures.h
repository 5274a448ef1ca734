#pragma once

#include "data/Player.h"
#include "data/Tiles.h"
#include "effects/PreloadedPictures.h"
#include "ui/Image.h"

// Pictures that several views of the table share.

// Shows the player's photo, or the usual face of his sex until it has loaded. A robot has its own portrait.
void showPortrait(Image& image, const Player& player);
const char* sexIconOf(const Player& player);

// Returns a picture for the choice of the missing suit. ("ding_", kBamboo) stands for the name "ding_2".
PictureSource suitPicture(const std::string& name);
PictureSource suitPicture(const std::string& stem, Suit suit, const std::string& ending = "");

// Gives `image` another picture, and the size of that picture.
void changePicture(Image& image, const PictureSource& picture);

// The pictures of tiles and suits. They are decoded while the loading screen shows, not during the deal.
class TileSheets : public PreloadedPictures {
 public:
  TileSheets() : PreloadedPictures({"roomPin.png", "DingQueViewPin.png"}) {}
};

// Seconds from 00 to 99.
class TwoDigits : public Node {
 public:
  TwoDigits();
  void setTimeText(int seconds);

 private:
  void describeMore(nlohmann::json& node) const override;

  Image *m_tens, *m_units;
  int m_seconds = 0;
};
