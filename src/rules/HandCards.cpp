#include "rules/HandCards.h"

namespace rules {

std::vector<CardValue> HandCards::inOrder() const {
  std::vector<CardValue> cards;
  cards.reserve(total());
  for (Suit suit : kSuits) {
    for (SuitCards left = m_suits[suit]; left; left -= copiesOf(lowestRank(left), 1)) {
      cards.push_back(cardOf(suit, lowestRank(left)));
    }
  }
  return cards;
}

}  // namespace rules
