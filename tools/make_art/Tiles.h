// Tiles as ornaments of other pictures.
#pragma once
#include "Brush.h"

// A tile lying on its back, with its edge below; 0 shows the tile's own back.
void tile(Brush& b, Box box, int card);
