#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "rules/Hand.h"

namespace rules {

using Coins = std::int64_t;

// The player or robot at a seat, the same from hand to hand.
struct Profile {
  std::string name;
  int sex = 0;  // 0 male, 1 female
  Coins userMoney = 0;
  bool isRobot = true;
};

// One seat of the table: its tiles, what it may do with a tile, and how it stands in this hand.
class SingleGamePlayer {
 public:
  int seatid = 0;  // 0 to 3 in playing order
  Profile profile;

  Hand hand;
  Suit dingQueType = kCharacters;
  bool hasDeclared = false;  // online only: the missing suit is declared, and binding
  bool isAI = false;         // auto-play

  bool ishu = false;
  bool ishuazhu = false;  // this and the next two are set at the end of the hand
  bool isdajiao = false;
  int dajiaoMaxFan = 0;

  // Tiles that a concealed or an added kong could be made of, as of the last draw.
  std::vector<CardValue> an_gang;
  std::vector<CardValue> bu_gang;

  // Robots and seats in auto-play take their best operation and are never asked.
  bool playsByItself() const { return profile.isRobot || isAI; }

  // The seat's coins after a gain or loss, never below 0.
  Coins moneyAfter(Coins turnMoney) const { return std::max<Coins>(0, profile.userMoney + turnMoney); }

  // True if the hand still holds tiles of its declared missing suit, and so cannot win.
  bool holdsDeclaredSuit() const { return hasDeclared && hand.handcard.total(dingQueType) > 0; }

  void plusCard(CardValue card) { hand.handcard.plusCard(card); }
  void minusCard(CardValue card) { hand.handcard.minusCard(card); }
  void setDingQueCard();
  // Removes and returns the tile that a robot would discard.
  CardValue AIOutCard();

  // All that the seat may do with a tile that it drew, or that another seat discarded. The hand is
  // left as it was.
  int calculateOperator(CardValue card, bool drawn) {
    return drawn ? operationsOnDraw(card) : operationsOnDiscard(card);
  }

  // Makes the peng or kong and returns its tile. A concealed or added kong is made of `card` if that is a
  // candidate, else of the first candidate.
  CardValue meld(int operation, CardValue card);

  // Still holds all three suits.
  bool isHuaZhu() const { return hand.suitsHeld() == 3; }
  // True if the hand is more than one tile from winning. Sets dajiaoMaxFan to the fan of its best win, or 0.
  bool isDaJiao();

  // Resets the seat for a new hand, but keeps its profile.
  void clear();

 private:
  bool canUse(Suit suit) const { return !(profile.isRobot || hasDeclared) || suit != dingQueType; }
  bool isWinning() const { return hand.isCanZimoOrHu() && !holdsDeclaredSuit(); }
  int operationsOnDraw(CardValue card);
  int operationsOnDiscard(CardValue card);
  bool isCanAn_Gang();
  bool isCanBu_Gang();
};

}  // namespace rules
