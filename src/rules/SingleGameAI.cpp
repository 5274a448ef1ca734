#include "rules/SingleGameAI.h"

#include <algorithm>
#include <cstdlib>

namespace rules {

namespace {
constexpr int SHUN_VALUE = 300;
constexpr int DUI_VALUE = 200;
constexpr int LIAN_VALUE = 20;

// Rates a suit by its runs, pairs, neighbours, and tiles near the middle.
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

// The number of different tiles that are held exactly `times` times, and the last of them.
struct Alike {
  int count = 0;
  CardValue last = 0;
};
Alike findAlike(int times, const HandCards& cards) {
  Alike alike;
  for (Suit suit : kSuits) {
    const SuitCards ranks = ranksHeld(times, cards[suit]);
    alike.count += std::popcount(ranks);
    if (ranks) alike.last = cardOf(suit, highestRank(ranks));
  }
  return alike;
}
}  // namespace

CardValue SingleGameAI::recommandOutCard(HandCards cards, Suit dingQueType, CardValue keep) {
  if (cards.total(dingQueType) > 0) return cardOf(dingQueType, lowestRank(cards[dingQueType]));
  if (keep) cards.minusCard(keep, cards.count(keep));

  // Each search below keeps the last tile that it finds, so it prefers the last suit and the highest rank.
  // Runs and neighbours are sought only among single tiles. Singles in neither are discarded first.
  CardValue loose = 0, neighbour = 0, run = 0;
  for (Suit suit : kSuits) {
    SuitCards singles = ranksHeld(1, cards[suit]);
    while (const SuitCards starts = runStarts(singles)) {
      const int rank = lowestRank(starts);
      run = cardOf(suit, rank);
      singles -= copiesOf(rank, 1) + copiesOf(rank + 1, 1) + copiesOf(rank + 2, 1);
    }
    while (const SuitCards starts = singles & singles >> 3) {
      const int rank = lowestRank(starts);
      neighbour = cardOf(suit, rank);
      singles -= copiesOf(rank, 1) + copiesOf(rank + 1, 1);
    }
    if (singles) loose = cardOf(suit, highestRank(singles));
  }
  if (loose) return loose;
  if (neighbour) return neighbour;

  // A hand needs one pair, so a second one can be broken up.
  const Alike pairs = findAlike(2, cards);
  if (pairs.count > 1) return pairs.last;
  if (run) return run;
  if (pairs.last) return pairs.last;
  if (const Alike triplets = findAlike(3, cards); triplets.last) return triplets.last;
  return findAlike(4, cards).last;
}

Suit SingleGameAI::getDingQue(const HandCards& cards, const Melds& chipenggang) {
  const int fewest = std::min({cards.total(kCharacters), cards.total(kDots), cards.total(kBamboo)});
  const auto isFewest = [&](Suit suit) { return cards.total(suit) == fewest; };
  const Suit first = *std::ranges::find_if(kSuits, isFewest);
  const Suit last = *std::find_if(kSuits.rbegin(), kSuits.rend(), isFewest);
  switch (std::ranges::count_if(kSuits, isFewest)) {
    case 1:
      return chipenggang.holds(first) ? kCharacters : first;
    case 2:
      return getQueWhenCardNumEqual(cards, first, last);
    default:
      return kCharacters;
  }
}

Suit SingleGameAI::getQueWhenCardNumEqual(const HandCards& cards, Suit first, Suit second) {
  return valueOf(cards[first]) > valueOf(cards[second]) ? second : first;
}

}  // namespace rules
