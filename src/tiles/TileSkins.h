#pragma once

#include <array>

#include "data/GameConfig.h"

// By LocalSeat: whether the seat's tiles are those of a VIP.
using TileSkins = std::array<bool, kMahjongPlayerNum>;

// Returns the looks for the players at the table now. If the player has the right to VIP tiles, he sees them
// at every taken seat; otherwise only at the seats of those who have it.
TileSkins needToShowVipCards();
