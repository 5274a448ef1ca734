// Tiles as ornaments of other pictures.
#pragma once
#include "Brush.h"

// A tile lying face up, with its edge below; with `card` 0, face down.
void tile(Brush& b, Box box, int card);
// A tile with a word in place of its face, so that nobody takes it for a tile of the hand.
void wordTile(Brush& b, Box box, const std::string& word);
