#pragma once
#include <cstdint>
#include <deque>
#include <random>
#include <vector>

#include "rules/Wall.h"

namespace online {

// All that is left to chance at the tables: walls, swaps, and who plays for the house.
class Luck {
 public:
  explicit Luck(uint32_t seed) : m_random(seed) {}

  // From 0 to `count` - 1.
  int chance(int count) { return static_cast<int>(m_random() % count); }

  rules::Wall nextWall();
  // A wall to come begins with these tiles: 13 for each seat from seat 0 on, then the draws. Throws
  // std::invalid_argument when no wall has them.
  void stackWall(const std::vector<rules::CardValue>& first);

 private:
  rules::Wall shuffled();

  std::mt19937 m_random;
  std::deque<rules::Wall> m_stacked;
};

}  // namespace online
