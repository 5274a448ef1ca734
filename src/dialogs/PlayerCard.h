#pragma once

#include <string>

#include "core/DrawingBase.h"
#include "data/Player.h"

// The share of games won, rounded down to two decimals: "66.66%".
std::string winRateOf(const Player& player);

// Fills in the texts of the layout "roomUserInfoLayout".
void writePlayerCard(DrawingBase& bg, const Player& player);
