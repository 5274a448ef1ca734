// Whole backgrounds.
#pragma once
#include "Brush.h"

// Steep hills in the mist after sunset. If `calm`, they are dim, without pagoda and lanterns.
void garden(Brush& b, bool calm = false);
// The felt of the table in its wooden frame.
void tableTop(Brush& b);
// Leaves that hang into the screen from its upper left or right corner.
void cornerBamboo(Brush& b, bool right);
