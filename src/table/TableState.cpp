#include "table/TableState.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {
template <class T>
bool addIfRoom(std::vector<T>& list, T item, size_t room) {
  const bool hasRoom = list.size() < room;
  if (hasRoom) list.push_back(item);
  return hasRoom;
}

bool removeOne(CardList& cards, CardValue card) {
  const auto found = std::ranges::find(cards, card);
  if (found == cards.end()) return false;
  cards.erase(found);
  return true;
}

TableTiles::Meld* meldOf(TableTiles::Seat& seat, CardValue card) {
  const auto found = std::ranges::find(seat.melds, card, &TableTiles::Meld::card);
  return found == seat.melds.end() ? nullptr : &*found;
}
}  // namespace

void HandState::moveOn() {
  swap = suit = Question::kNotAsked;
  offer = {};
  isOwnTurn = isClaimSent = false;
  beforeServerOutCardValue = 0;
}

void HandState::moveOnBut(CardValue card) {
  const Operation before = offer;
  moveOn();
  offer = before;
  keepOnlyWinOn(card);
}

// Of the other seats' tiles only the number is known.
void HandState::takeFromHand(LocalSeat seat, CardValue card, int count) {
  while (count-- > 0) removeOne(tiles.seats[seat].hand, seat == kSeatMine ? card : 0);
}

// From a hand that has one too many.
void HandState::takeSpareTile(LocalSeat seat, CardValue card) {
  CardList& hand = tiles.seats[seat].hand;
  if (needToDiscard(int(hand.size())) && !removeOne(hand, seat == kSeatMine ? card : 0)) hand.pop_back();
}

void HandState::takeDiscard(LocalSeat seat, CardValue card) {
  auto& row = tiles.seats[seat].discards;
  if (!row.empty() && row.back().card == card) row.pop_back();
}

void HandState::deal(const CardList& mine) {
  moveOn();
  tiles = {};
  for (TableTiles::Seat& seat : tiles.seats) seat.hand.assign(kDealtCards, 0);
  ownCards() = mine;
  leftcard = kWallAndOwnCards - int(mine.size());
}

void HandState::takeFromWall() {
  if (leftcard > 0) --*leftcard;
}

void HandState::draw(LocalSeat seat, CardValue card) {
  moveOn();
  addIfRoom(tiles.seats[seat].hand, seat == kSeatMine ? card : 0, kMahjongMaxNum);
  takeFromWall();
  turnToSeat = seat;
  isWonOn = false;
  isOwnTurn = isDrawKnown = seat == kSeatMine;
}

void HandState::discard(LocalSeat seat, CardValue card) {
  moveOn();
  turnToSeat = seat;
  isWonOn = false;
  takeFromHand(seat, card, 1);
  addIfRoom(tiles.seats[seat].discards, {card}, TableTiles::kMaxDiscards);
}

void HandState::takeBackDiscard() {
  const CardValue card = std::exchange(beforeServerOutCardValue, 0);
  if (card == 0) return;
  takeDiscard(kSeatMine, card);
  addIfRoom(ownCards(), card, kMahjongMaxNum);
  isOwnTurn = true;
}

// At its deadline the server may act for the player while his discard is still on its way. And it may offer
// a kong to those who can rob it before it shows the kong.
void HandState::meld(const MeldMade& made) {
  if (made.seat == kSeatMine && !made.from) takeBackDiscard();
  if (bu_gang(made.opreatType) && made.seat != kSeatMine) {
    moveOnBut(made.card);
  } else {
    moveOn();
  }
  turnToSeat = made.seat;
  if (made.from) takeDiscard(*made.from, made.card);
  TableTiles::Seat& seat = tiles.seats[made.seat];
  if (TableTiles::Meld* peng = bu_gang(made.opreatType) ? meldOf(seat, made.card) : nullptr) {
    if (peng->opreatType != PUNG) return;  // it has been told before
    peng->opreatType = BU_KONG;
  } else if (!addIfRoom(seat.melds, {made.card, made.opreatType}, TableTiles::kMaxMelds)) {
    return;
  }
  takeFromHand(made.seat, made.card, tilesTakenBy(made.opreatType));
  isOwnTurn = made.seat == kSeatMine && made.opreatType == PUNG;
}

void HandState::takeWonTile(const TileWon& won) {
  if (won.opreatType == QIANG) return takeDiscard(won.from, won.card);
  TableTiles::Seat& giver = tiles.seats[won.from];
  TableTiles::Meld* kong = won.isSelfDrawn() ? nullptr : meldOf(giver, won.card);
  if (kong && kong->opreatType != PUNG) {
    kong->opreatType = PUNG;
  } else {
    takeSpareTile(won.from, won.card);
  }
}

void HandState::win(const TileWon& won, bool isXueLiu) {
  if (won.isSelfDrawn() && won.from == kSeatMine) takeBackDiscard();
  if (won.isSelfDrawn() || won.isWonBy(kSeatMine)) {
    moveOn();
  } else {
    moveOnBut(won.card);
  }
  if (!won.isTakenBefore) {
    takeWonTile(won);
    if (isXueLiu) addIfRoom(tiles.seats[won.from].discards, {won.card, true}, TableTiles::kMaxDiscards);
  }
  isWonOn = !won.isSelfDrawn();
  for (const TileWon::Winner& winner : won.winners) {
    ++(won.isSelfDrawn() ? huTypeInfo[winner.seat].zimo : huTypeInfo[winner.seat].hu);
    if (isXueLiu) continue;
    takeSpareTile(winner.seat, won.card);
    tiles.seats[winner.seat].huCard = won.card;
  }
}

void HandState::keepOnlyWinOn(CardValue card) {
  const std::optional<OperationParam> win = std::exchange(offer, {}).huParam;
  if (win && win->card == card) offer.huParam = win;
}

void HandState::loseKong(CardValue card) {
  for (TableTiles::Seat& seat : tiles.seats)
    if (TableTiles::Meld* kong = meldOf(seat, card)) kong->opreatType = PUNG;
}

void HandState::layOpen(LocalSeat seat, CardList cards) {
  if (cards.empty()) return;  // they were not told
  TableTiles::Seat& shown = tiles.seats[seat];
  if (shown.huCard != 0 && needToDiscard(int(cards.size()))) removeOne(cards, shown.huCard);
  shown.hand = std::move(cards);
  shown.open = true;
}

void HandState::end() {
  moveOn();
  isRunning = false;
}

const char* nameOf(Phase phase) {
  switch (phase) {
    case Phase::Joining:
      return "Joining";
    case Phase::Over:
      return "Over";
    case Phase::Ready:
      return "Ready";
    case Phase::Waiting:
      return "Waiting";
    case Phase::Watching:
      return "Watching";
    case Phase::AutoPlay:
      return "AutoPlay";
    case Phase::SwapThree:
      return "SwapThree";
    case Phase::MissingSuit:
      return "MissingSuit";
    case Phase::Claim:
      return "Claim";
    case Phase::Discard:
      return "Discard";
    case Phase::Idle:
      return "Idle";
  }
  return "?";
}

Phase phaseOf(const TableState& table, const Player& myself) {
  const HandState& hand = table.hand;
  if (!table.isJoined) return Phase::Joining;
  if (table.hasResult) return Phase::Over;
  if (!hand.isRunning) return table.hasSaidReady || myself.isReady ? Phase::Waiting : Phase::Ready;
  if (!myself.isIngame) return Phase::Watching;
  if (myself.isAi) return Phase::AutoPlay;
  if (hand.swap == HandState::Question::kAsked) return Phase::SwapThree;
  if (hand.suit == HandState::Question::kAsked) return Phase::MissingSuit;
  if (hand.offer) return Phase::Claim;
  if (hand.isOwnTurn && !hand.isClaimSent) return Phase::Discard;
  return Phase::Idle;
}
