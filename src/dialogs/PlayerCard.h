#pragma once

#include <string>

#include "core/DrawingBase.h"
#include "data/Player.h"

// Two decimals, cut off: "66.66%".
std::string winRateOf(const Player& player);

// Writes the texts on the panel of "roomUserInfoLayout".
void writePlayerCard(DrawingBase& bg, const Player& player);
