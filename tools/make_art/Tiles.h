// Tiles as ornaments of other pictures.
#pragma once
#include "Brush.h"

// A tile lying on its back, with its edge below; 0 shows the tile's own back.
void tile(Brush& b, Box box, int card);
// The same with a word for its face, so that nobody takes it for a tile of the hand.
void wordTile(Brush& b, Box box, const std::string& word);
