#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "rules/Hand.h"

namespace rules {

using Coins = std::int64_t;

// The person on a chair, from hand to hand.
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
  bool hasDeclared = false;  // online: the missing suit was told to the table, and binds
  bool isAI = false;         // auto-play

  bool ishu = false;
  bool ishuazhu = false;  // these three are found at the end
  bool isdajiao = false;
  int dajiaoMaxFan = 0;

  // What a kong could be made of, as the last draw showed it.
  std::vector<CardValue> an_gang;
  std::vector<CardValue> bu_gang;

  // Robots and seats in auto-play take their best and are never asked.
  bool playsByItself() const { return profile.isRobot || isAI; }

  // Nobody runs into debt.
  Coins moneyAfter(Coins turnMoney) const { return std::max<Coins>(0, profile.userMoney + turnMoney); }

  // Such a hand neither wins nor is ready.
  bool holdsDeclaredSuit() const { return hasDeclared && hand.handcard.total(dingQueType) > 0; }

  void plusCard(CardValue card) { hand.handcard.plusCard(card); }
  void minusCard(CardValue card) { hand.handcard.minusCard(card); }
  void setDingQueCard();
  // Takes the tile that a robot would discard out of the hand.
  CardValue AIOutCard();

  // All that the seat may do with a tile that it drew, or that another seat discarded. The hand is
  // left as it was.
  int calculateOperator(CardValue card, bool drawn) {
    return drawn ? operationsOnDraw(card) : operationsOnDiscard(card);
  }

  // Makes the peng or kong and gives the tile it is made of. A kong of own tiles is the one asked
  // for if it is a candidate, else the first candidate.
  CardValue meld(int operation, CardValue card);

  // Still holds all three suits.
  bool isHuaZhu() const { return hand.suitsHeld() == 3; }
  // Waits for no tile at all. Otherwise dajiaoMaxFan is its best possible win.
  bool isDaJiao();

  // Ready for a new hand. Whoever sits here stays.
  void clear();

 private:
  bool takes(Suit suit) const { return !(profile.isRobot || hasDeclared) || suit != dingQueType; }
  bool isWinning() const { return hand.isCanZimoOrHu() && !holdsDeclaredSuit(); }
  int operationsOnDraw(CardValue card);
  int operationsOnDiscard(CardValue card);
  bool isCanAn_Gang();
  bool isCanBu_Gang();
};

}  // namespace rules
