#pragma once

#include <algorithm>
#include <array>
#include <functional>

#include "rules/CardValue.h"

namespace rules {

// Returns a random number from 0 to count - 1, all equally likely.
using RandomInt = std::function<int(int count)>;

// All tiles of the game in the order in which they are drawn.
class Wall {
 public:
  static constexpr int kCardNum = 108;
  using Cards = std::array<CardValue, kCardNum>;

  Wall() = default;
  explicit Wall(const Cards& cards) : m_cards(cards) {}

  bool isEmpty() const { return m_drawn == kCardNum; }
  int remaining() const { return kCardNum - m_drawn; }
  CardValue draw() { return m_cards[m_drawn++]; }

 private:
  Cards m_cards{};
  int m_drawn = 0;
};

// Four of each tile, shuffled.
template <class AnyRandomInt>
Wall generateCard(AnyRandomInt&& chance) {
  Wall::Cards cards;
  auto next = cards.begin();
  for (int rank = 1; rank <= 9; ++rank) {
    for (Suit suit : kSuits) next = std::fill_n(next, 4, cardOf(suit, rank));
  }
  for (int left = Wall::kCardNum; left > 1; --left) std::swap(cards[left - 1], cards[chance(left)]);
  return Wall(cards);
}

}  // namespace rules
