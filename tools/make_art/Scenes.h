// Whole backgrounds.
#pragma once
#include "Brush.h"

// Steep hills in the mist after sunset, with a pagoda at shares of the width and height. If `calm`,
// they are dim, without pagoda and lanterns.
void garden(Brush& b, bool calm = false, double pagodaX = 0.577, double pagodaFoot = 0.905);
// The felt of the table in its wooden frame.
void tableTop(Brush& b);
// Leaves that hang into the screen from its upper left or right corner.
void cornerBamboo(Brush& b, bool right);
