#pragma once
#include "Sound.h"

// The sound as heard in a room of wood and cloth; `seconds` is how long the room answers.
Sound inRoom(const Sound& sound, double seconds, double share);

// What a room of the given `side` (0 left, 1 right) answers to a loop that never stops.
Sound roomAroundLoop(const Sound& loop, double seconds, int side);
