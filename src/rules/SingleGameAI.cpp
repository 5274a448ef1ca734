#include "rules/SingleGameAI.h"

#include <algorithm>
#include <cstdlib>

namespace rules {

namespace {

constexpr int SHUN_VALUE = 300;
constexpr int DUI_VALUE = 200;
constexpr int LIAN_VALUE = 20;

/// What a suit promises: runs, pairs, neighbours, and tiles near the middle.
int valueOf(SuitCards cards) {
  int value = 0;
  for (int rank = 1; rank <= 9; ++rank) {
    const bool held = countOf(cards, rank) > 0;
    const bool hasLian = held && countOf(cards, rank + 1) > 0;
    const bool hasShun = hasLian && countOf(cards, rank + 2) > 0;
    const bool hasDui = countOf(cards, rank) >= 2;
    value += hasShun * SHUN_VALUE + hasDui * DUI_VALUE + hasLian * LIAN_VALUE;
    value += (5 - std::abs(rank - 5)) * countOf(cards, rank);
  }
  return value;
}

}  // namespace

CardValue SingleGameAI::recommandOutCard(HandCards cards, Suit dingQueType, CardValue keep) {
  if (cards.total(dingQueType) > 0) return cardOf(dingQueType, lowestRank(cards[dingQueType]));
  if (keep) cards.minusCard(keep, cards.count(keep));

  // Of each kind the last one found stays: the highest rank of the last suit that has it.
  CardValue four = 0, triplet = 0, pair = 0, run = 0, couple = 0, loose = 0;
  int pairs = 0;
  for (Suit suit : kSuits) {
    const auto findLast = [suit](CardValue& last, SuitCards ranks) {
      if (ranks) last = cardOf(suit, highestRank(ranks));
    };
    findLast(four, ranksHeld(4, cards[suit]));
    findLast(triplet, ranksHeld(3, cards[suit]));
    findLast(pair, ranksHeld(2, cards[suit]));
    pairs += std::popcount(ranksHeld(2, cards[suit]));

    SuitCards singles = ranksHeld(1, cards[suit]);
    while (const SuitCards starts = runStarts(singles)) {
      const int rank = lowestRank(starts);
      run = cardOf(suit, rank);
      singles -= copiesOf(rank, 1) + copiesOf(rank + 1, 1) + copiesOf(rank + 2, 1);
    }
    while (const SuitCards starts = singles & singles >> 3) {
      const int rank = lowestRank(starts);
      couple = cardOf(suit, rank);
      singles -= copiesOf(rank, 1) + copiesOf(rank + 1, 1);
    }
    findLast(loose, singles);
  }

  if (loose) return loose;
  if (couple) return couple;
  if (pairs > 1) return pair;
  if (run) return run;
  if (pair) return pair;
  if (triplet) return triplet;
  return four;
}

Suit SingleGameAI::getDingQue(const HandCards& cards, const Melds& chipenggang) {
  const auto hasMeld = [&](Suit suit) {
    const auto isOfSuit = [suit](CardValue card) { return suitOf(card) == suit; };
    return std::ranges::any_of(chipenggang.pengs, isOfSuit) || std::ranges::any_of(chipenggang.kongs, isOfSuit);
  };
  const int fewest = std::min({cards.total(kCharacters), cards.total(kDots), cards.total(kBamboo)});
  std::vector<Suit> shortest;
  for (Suit suit : kSuits) {
    if (cards.total(suit) == fewest) shortest.push_back(suit);
  }
  if (shortest.size() == 2) return getQueWhenCardNumEqual(cards, shortest[0], shortest[1]);
  if (shortest.size() == 1 && !hasMeld(shortest[0])) return shortest[0];
  return kCharacters;
}

Suit SingleGameAI::getQueWhenCardNumEqual(const HandCards& cards, Suit first, Suit second) {
  return valueOf(cards[first]) > valueOf(cards[second]) ? second : first;
}

}  // namespace rules
