#pragma once

#include <array>
#include <cstdint>

#include "rules/SingleGameServer.h"

// The totals of many hands.
struct Tally {
  std::int64_t hands = 0;
  std::array<std::int64_t, rules::kHandTypes.size()> winsByType{};
  std::int64_t draws = 0;
  rules::Coins coins = 0;

  void add(const Tally& other);
};

// Plays hands with the player's seat in auto-play. Each hand has its own seed, so that the result does not
// depend on the number of threads.
Tally run(std::int64_t hands, std::uint64_t seed, int threads);
