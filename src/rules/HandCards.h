#pragma once

#include <array>
#include <bit>
#include <cstdint>
#include <vector>

#include "rules/CardValue.h"

namespace rules {

// The tiles of one suit, counted by rank: an octal number with a digit for each rank, the nines first and the
// ones last. 1-1-1, 3-3 and 9 are 0100000203.
using SuitCards = std::uint32_t;

// One of each rank.
constexpr SuitCards kEachRank = 0111111111;

constexpr SuitCards copiesOf(int rank, int copies) {
  return SuitCards(copies) << 3 * (rank - 1);
}
constexpr int countOf(SuitCards cards, int rank) {
  return cards >> 3 * (rank - 1) & 7;
}

// Returns one tile of each rank that is held exactly `times` times.
constexpr SuitCards ranksHeld(int times, SuitCards cards) {
  const SuitCards differs = cards ^ SuitCards(times) * kEachRank;
  return ~(differs | differs >> 1 | differs >> 2) & kEachRank;
}

// Returns one tile of each rank in `ranks` that is followed by the next two.
constexpr SuitCards runStarts(SuitCards ranks) {
  return ranks & ranks >> 3 & ranks >> 6;
}

// Returns the single tiles that fit into no run.
constexpr SuitCards uselessTiles(SuitCards cards) {
  const SuitCards several = (cards >> 1 | cards >> 2) & kEachRank;
  const SuitCards held = (cards & kEachRank) | several;
  const SuitCards starts = runStarts(held);
  return held & ~several & ~(starts | starts << 3 | starts << 6);
}

constexpr int lowestRank(SuitCards cards) {
  return std::countr_zero(cards) / 3 + 1;
}
constexpr int highestRank(SuitCards cards) {
  return (std::bit_width(cards) + 2) / 3;
}

// The concealed tiles of a hand, counted by suit and rank.
class HandCards {
 public:
  void plusCard(CardValue card, int copies = 1) {
    m_suits[suitOf(card)] += copiesOf(rankOf(card), copies);
    m_totals[suitOf(card)] += copies;
  }
  void minusCard(CardValue card, int copies = 1) {
    m_suits[suitOf(card)] -= copiesOf(rankOf(card), copies);
    m_totals[suitOf(card)] -= copies;
  }

  SuitCards operator[](Suit suit) const { return m_suits[suit]; }
  int count(CardValue card) const { return countOf(m_suits[suitOf(card)], rankOf(card)); }
  int total(Suit suit) const { return m_totals[suit]; }
  int total() const { return m_totals[kCharacters] + m_totals[kDots] + m_totals[kBamboo]; }

  bool holdsAllSuits() const { return m_totals[kCharacters] && m_totals[kDots] && m_totals[kBamboo]; }
  // Nothing but pairs and fours.
  bool isAllPairs() const { return (anySuit() & kEachRank) == 0; }
  // Some rank is held four times.
  bool hasFour() const { return anySuit() & 4 * kEachRank; }

  std::vector<CardValue> inOrder() const;

 private:
  SuitCards anySuit() const { return m_suits[kCharacters] | m_suits[kDots] | m_suits[kBamboo]; }

  std::array<SuitCards, 3> m_suits{};
  std::array<int, 3> m_totals{};
};

}  // namespace rules
