// Whole backgrounds.
#pragma once
#include "Brush.h"

// A garden at night: hills in the mist under a soft light. The calm one has neither moon nor clouds.
void garden(Brush& b, bool calm = false);
// The felt of the table in its wooden frame.
void tableTop(Brush& b);
// Leaves that hang into the screen from its upper left corner.
void cornerBamboo(Brush& b, bool right);
