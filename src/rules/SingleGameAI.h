#pragma once

#include "rules/Hand.h"

namespace rules {

// Chooses for robots and for players in auto-play.
class SingleGameAI {
 public:
  // Returns the tile to discard: one of the missing suit, else the least useful one.
  // The tile `keep` (0 for none) is returned only if it is of the missing suit.
  static CardValue recommandOutCard(HandCards cards, Suit dingQueType, CardValue keep = 0);

  // The suit to declare missing after the deal.
  static Suit getDingQue(const HandCards& cards, const Melds& chipenggang);

  // Returns the less valuable of two suits with equally few tiles.
  static Suit getQueWhenCardNumEqual(const HandCards& cards, Suit first, Suit second);
};

}  // namespace rules
