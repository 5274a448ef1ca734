#pragma once

#include <vector>

#include "rules/HandCards.h"

namespace rules {

// The pengs and kongs of a seat. The game has no chows.
struct Melds {
  std::vector<CardValue> pengs;  // including those that became added kongs
  std::vector<CardValue> kongs;  // concealed, added, and on a discard

  bool holds(Suit suit) const;
};

// Everything a seat holds, and what the rules say about it.
class Hand {
 public:
  HandCards handcard;
  Melds chipenggang;

  int suitsHeld() const;

  // A winning hand: complete, and with two suits at most.
  bool isCanZimoOrHu() const { return !handcard.holdsAllSuits() && isComplete() && suitsHeld() < 3; }
  // Seven pairs, or sets and one pair, whatever the suits.
  bool isComplete() const { return isQiDui() || playerCanHu(handcard); }
  // True when this tile would complete the hand, which is left as it was.
  bool isTingAddOneCard(CardValue card);

  // True when the tiles split into triplets and runs, with at most one pair in each suit. In a hand of
  // 3n + 2 tiles that makes exactly one pair.
  static bool playerCanHu(const HandCards& cards);

  bool isQingLongQiDui() const { return isQingQiDui() && hasAGangInHand(); }
  bool isLongQiDui() const { return isQiDui() && hasAGangInHand(); }
  bool isQingQiDui() const { return isQiDui() && isQingYiSe(); }
  bool isQingYaojiu() const { return isDaiYaoJiu() && isQingYiSe(); }
  bool isQingDui() const { return isQingYiSe() && hasNoShunZi(); }
  bool isJiangDui() const { return onlyHasJiang() && hasNoShunZi(); }
  bool isQingYiSe() const { return suitsHeld() == 1; }
  bool isDaiYaoJiu() const;
  bool isQiDui() const { return handcard.total() == 14 && handcard.isAllPairs(); }
  bool isDuiDuiHu() const;

  bool hasNoShunZi() const;
  bool onlyHasJiang() const;
  bool hasAGangInHand() const { return getGenNum() > 0; }

  // Counts the roots: tiles that the concealed hand holds four times.
  int getGenNum() const;
  int getGangNum() const { return int(chipenggang.kongs.size()); }
};

}  // namespace rules
