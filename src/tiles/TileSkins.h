#pragma once

#include <array>

#include "data/GameConfig.h"

// By LocalSeat: whether the seat's tiles are those of a VIP.
using TileSkins = std::array<bool, kMahjongPlayerNum>;

// Returns the tile looks for the current players. If the player has the right to VIP tiles, he sees them at
// every taken seat; otherwise only at the seats of players with that right.
TileSkins currentTileSkins();
