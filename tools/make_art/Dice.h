#pragma once
#include "Brush.h"

inline constexpr double kRestingDie = 84;  // size of a die at rest in its picture of 104 × 120

// A die turned about its three axes, in degrees. Unturned, it shows the face with one pip.
void die(Brush& b, double x, double y, double size, double aroundX, double aroundY, double aroundZ);
void dieAtRest(Brush& b, double x, double y, double size, int points);
