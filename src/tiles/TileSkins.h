#pragma once

#include <array>

#include "data/GameConfig.h"

// By LocalSeat: whether the seat's tiles are those of a VIP.
using TileSkins = std::array<bool, kMahjongPlayerNum>;

// For the players who sit at the table now. Whoever has the right sees VIP tiles at every taken seat; the
// others see them at his.
TileSkins needToShowVipCards();
