#pragma once
#include <cstdint>
#include <deque>
#include <random>
#include <vector>

#include "rules/Wall.h"

namespace online {

// Everything random at the tables: walls, dice, swaps and robots.
class RandomSource {
 public:
  explicit RandomSource(uint32_t seed) : m_random(seed) {}

  // Returns a random number from 0 to `count` - 1.
  int below(int count) { return static_cast<int>(m_random() % count); }

  rules::Wall nextWall();
  // Queues a wall that begins with these tiles: 13 for each seat from seat 0 on, then the draws.
  // Throws std::invalid_argument if they contain a tile too often.
  void stackWall(const std::vector<rules::CardValue>& first);

 private:
  rules::Wall shuffled();

  std::mt19937 m_random;
  std::deque<rules::Wall> m_stacked;
};

}  // namespace online
