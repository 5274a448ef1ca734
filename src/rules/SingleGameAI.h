#pragma once

#include "rules/Hand.h"

namespace rules {

// How a robot thinks, and whoever lets a robot play for them.
class SingleGameAI {
 public:
  // The tile to discard: first the missing suit, then what is of least use.
  // `keep` is never chosen unless it is of the missing suit; 0 keeps none.
  static CardValue recommandOutCard(HandCards cards, Suit dingQueType, CardValue keep = 0);

  // The suit to declare missing after the deal.
  static Suit getDingQue(const HandCards& cards, const Melds& chipenggang);

  // Of two suits with equally few tiles, the one that is worth less.
  static Suit getQueWhenCardNumEqual(const HandCards& cards, Suit first, Suit second);
};

}  // namespace rules
