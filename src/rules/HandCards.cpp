#include "rules/HandCards.h"

namespace rules {

std::vector<CardValue> HandCards::inOrder() const {
  std::vector<CardValue> cards;
  cards.reserve(total());
  for (Suit suit : kSuits) {
    for (int rank = 1; rank <= 9; ++rank) {
      const CardValue card = cardOf(suit, rank);
      cards.insert(cards.end(), count(card), card);
    }
  }
  return cards;
}

}  // namespace rules
