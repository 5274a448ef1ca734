#pragma once
#include "Sound.h"

// Adds the echo of a room of wood and cloth, which lasts `seconds`; `share` is its strength.
Sound inRoom(const Sound& sound, double seconds, double share);

// Returns the echo alone, on one `side` of a room (0 left, 1 right), for a loop that never stops.
Sound roomAroundLoop(const Sound& loop, double seconds, int side);
