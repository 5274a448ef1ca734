#include "rules/Wall.h"

#include <algorithm>

namespace rules {

Wall generateCard(const Chance& chance) {
  Wall::Cards cards;
  auto next = cards.begin();
  for (int rank = 1; rank <= 9; ++rank) {
    for (Suit suit : kSuits) next = std::fill_n(next, 4, cardOf(suit, rank));
  }
  for (int left = Wall::kCardNum; left > 1; --left) std::swap(cards[left - 1], cards[chance(left)]);
  return Wall(cards);
}

}  // namespace rules
