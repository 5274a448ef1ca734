#include "rules/SingleGamePlayer.h"

#include <algorithm>

#include "rules/HandType.h"
#include "rules/OperatType.h"
#include "rules/SingleGameAI.h"

namespace rules {

void SingleGamePlayer::setDingQueCard() {
  dingQueType = SingleGameAI::getDingQue(hand.handcard, hand.chipenggang);
}

CardValue SingleGamePlayer::AIOutCard() {
  const CardValue card = SingleGameAI::recommandOutCard(hand.handcard, dingQueType);
  minusCard(card);
  return card;
}

int SingleGamePlayer::calculateOperator(CardValue card, bool drawn) {
  an_gang.clear();
  bu_gang.clear();
  int operations = 0;
  plusCard(card);
  if (hand.isCanZimoOrHu()) operations |= drawn ? ZI_MO : QIANG;
  if (drawn) {
    if (isCanAn_Gang()) operations |= AN_KONG;
    if (isCanBu_Gang()) operations |= BU_KONG;
  } else if (takes(suitOf(card))) {
    if (hand.handcard.count(card) == 4) operations |= PUNG_KONG;
    if (hand.handcard.count(card) >= 3) operations |= PUNG;
  }
  minusCard(card);
  return operations;
}

bool SingleGamePlayer::isCanAn_Gang() {
  for (Suit suit : kSuits) {
    if (!takes(suit)) continue;
    for (SuitCards fours = ranksHeld(4, hand.handcard[suit]); fours; fours &= fours - 1) {
      an_gang.push_back(cardOf(suit, lowestRank(fours)));
    }
  }
  return !an_gang.empty();
}

bool SingleGamePlayer::isCanBu_Gang() {
  for (CardValue card : hand.chipenggang.pengs) {
    if (hand.handcard.count(card) == 1) bu_gang.push_back(card);
  }
  return !bu_gang.empty();
}

CardValue SingleGamePlayer::carryOut(int operation, CardValue card) {
  const auto chosen = [card](const std::vector<CardValue>& candidates) {
    return std::ranges::count(candidates, card) ? card : candidates.front();
  };
  const auto lay = [this](std::vector<CardValue>& melds, CardValue meld, int fromHand) {
    hand.handcard.minusCard(meld, fromHand);
    melds.push_back(meld);
    return meld;
  };
  switch (operation) {
    case PUNG:
      return lay(hand.chipenggang.pengs, card, 2);
    case PUNG_KONG:
      return lay(hand.chipenggang.kongs, card, 3);
    case AN_KONG:
      return lay(hand.chipenggang.kongs, chosen(an_gang), 4);
    case BU_KONG:
      return lay(hand.chipenggang.kongs, chosen(bu_gang), 1);
    default:
      return card;
  }
}

void SingleGamePlayer::isHuaZhu() { ishuazhu = hand.holdsAllSuits(); }

void SingleGamePlayer::isDaJiao() {
  dajiaoMaxFan = 0;
  for (Suit suit : kSuits) {
    if (!takes(suit)) continue;
    for (int rank = 1; rank <= 9; ++rank) {
      const CardValue card = cardOf(suit, rank);
      if (!hand.isTingAddOneCard(card)) continue;
      const int fanInHand = hand.getGangNum() + hand.getGenNum();
      plusCard(card);
      dajiaoMaxFan = std::max(dajiaoMaxFan, paiTypeWhenHu(hand, Opening::kNone).fan + fanInHand);
      minusCard(card);
    }
  }
  isdajiao = dajiaoMaxFan == 0;
}

void SingleGamePlayer::clear() {
  hand = {};
  isAI = ishu = ishuazhu = isdajiao = false;
  dajiaoMaxFan = 0;
  an_gang.clear();
  bu_gang.clear();
}

}  // namespace rules
