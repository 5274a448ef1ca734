#pragma once

#include <array>
#include <functional>

#include "rules/CardValue.h"

namespace rules {

/// Luck: a number from 0 to count - 1, each as likely as the others.
using Chance = std::function<int(int count)>;

/// All tiles of a hand in the order in which they are drawn.
class Wall {
 public:
  static constexpr int kCardNum = 108;
  using Cards = std::array<CardValue, kCardNum>;

  Wall() = default;
  explicit Wall(const Cards& cards) : cards(cards) {}

  bool isEmpty() const { return drawn == kCardNum; }
  CardValue draw() { return cards[drawn++]; }

 private:
  Cards cards{};
  int drawn = 0;
};

/// Four of each tile, shuffled.
Wall generateCard(const Chance& chance);

}  // namespace rules
