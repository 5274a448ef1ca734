#include "rules/Hand.h"

#include <algorithm>

namespace rules {

namespace {
constexpr SuitCards kRun = 0111;              // 1-2-3
constexpr SuitCards kRunOfEnds = 0111000000;  // 7-8-9

bool splitsIntoSets(SuitCards cards) {
  // Three equal runs are also three triplets. So the lowest rank forms triplets first, and only its remaining
  // tiles start runs.
  for (; cards; cards >>= 3) {
    const int runs = countOf(cards, 1) % 3;
    if (countOf(cards, 2) < runs || countOf(cards, 3) < runs) return false;
    cards -= runs * kRun;
  }
  return true;
}

bool splitsIntoSetsAndPair(SuitCards cards) {
  for (int rank = 1; rank <= 9; ++rank) {
    if (countOf(cards, rank) >= 2 && splitsIntoSets(cards - copiesOf(rank, 2))) return true;
  }
  return false;
}
}  // namespace

bool Melds::holds(Suit suit) const {
  const auto isOfSuit = [suit](CardValue card) { return suitOf(card) == suit; };
  return std::ranges::any_of(pengs, isOfSuit) || std::ranges::any_of(kongs, isOfSuit);
}

int Hand::suitsHeld() const {
  return int(std::ranges::count_if(
      kSuits, [this](Suit suit) { return handcard.total(suit) > 0 || chipenggang.holds(suit); }));
}

bool Hand::playerCanHu(const HandCards& cards) {
  if (uselessTiles(cards[kCharacters]) | uselessTiles(cards[kDots]) | uselessTiles(cards[kBamboo]))
    return false;
  const auto splits = [&](Suit suit) {
    // Sets take three tiles and the pair two, so with a remainder of 1 the hand is not complete.
    const int over = cards.total(suit) % 3;
    return over == 0 ? splitsIntoSets(cards[suit]) : over == 2 && splitsIntoSetsAndPair(cards[suit]);
  };
  return std::ranges::all_of(kSuits, splits);
}

bool Hand::isTingAddOneCard(CardValue card) {
  handcard.plusCard(card);
  const bool complete = isComplete();
  handcard.minusCard(card);
  return complete;
}

bool Hand::isDaiYaoJiu() const {
  const auto isInside = [](CardValue card) { return rankOf(card) != 1 && rankOf(card) != 9; };
  if (std::ranges::any_of(chipenggang.pengs, isInside)) return false;
  if (std::ranges::any_of(chipenggang.kongs, isInside)) return false;

  int pairs = 0;
  for (Suit suit : kSuits) {
    SuitCards cards = handcard[suit];
    cards -= std::min({countOf(cards, 1), countOf(cards, 2), countOf(cards, 3)}) * kRun;
    cards -= std::min({countOf(cards, 7), countOf(cards, 8), countOf(cards, 9)}) * kRunOfEnds;
    const int ones = countOf(cards, 1);
    const int nines = countOf(cards, 9);
    if (cards != copiesOf(1, ones) + copiesOf(9, nines)) return false;
    for (int left : {ones, nines}) {
      if (left != 0 && left != 2 && left != 3) return false;
      pairs += left == 2;
    }
  }
  return pairs == 1;
}

bool Hand::isDuiDuiHu() const {
  return std::ranges::none_of(kSuits, [this](Suit suit) {
    return runStarts(ranksHeld(1, handcard[suit]) | ranksHeld(2, handcard[suit]));
  });
}

bool Hand::hasNoShunZi() const {
  int pairs = 0;
  for (Suit suit : kSuits) {
    const SuitCards cards = handcard[suit];
    if ((ranksHeld(0, cards) | ranksHeld(2, cards) | ranksHeld(3, cards)) != kEachRank) return false;
    pairs += std::popcount(ranksHeld(2, cards));
  }
  return pairs == 1;
}

bool Hand::onlyHasJiang() const {
  constexpr SuitCards kTwosFivesEights = 0070070070;
  const SuitCards all = handcard[kCharacters] | handcard[kDots] | handcard[kBamboo];
  const auto isJiang = [](CardValue card) { return rankOf(card) % 3 == 2; };
  return (all & ~kTwosFivesEights) == 0 && std::ranges::all_of(chipenggang.pengs, isJiang) &&
         std::ranges::all_of(chipenggang.kongs, isJiang);
}

int Hand::getGenNum() const {
  int roots = 0;
  for (Suit suit : kSuits) roots += std::popcount(ranksHeld(4, handcard[suit]));
  return roots;
}

}  // namespace rules
