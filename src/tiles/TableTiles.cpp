#include "tiles/TableTiles.h"

#include <algorithm>

namespace {
template <class T>
void cut(std::vector<T>& list, size_t most) {
  list.resize(std::min(list.size(), most));
}

void check(CardValue& card) {
  if (!rules::isCard(card)) card = 0;
}

TableTiles::Seat asSeen(LocalSeat seat, TableTiles::Seat tiles) {
  if (seat != kSeatMine && !tiles.open) std::ranges::fill(tiles.hand, 0);
  std::ranges::sort(tiles.hand);
  for (TableTiles::Meld& meld : tiles.melds)
    if (!an_gang(meld.opreatType)) meld.opreatType = operatorValueHasGang(meld.opreatType) ? PUNG_KONG : PUNG;
  return tiles;
}
}  // namespace

CardList boundedHand(CardList hand) {
  cut(hand, kMahjongMaxNum);
  std::ranges::for_each(hand, check);
  return hand;
}

TableTiles bounded(TableTiles tiles) {
  for (TableTiles::Seat& seat : tiles.seats) {
    seat.hand = boundedHand(std::move(seat.hand));
    cut(seat.melds, TableTiles::kMaxMelds);
    cut(seat.discards, TableTiles::kMaxDiscards);
    check(seat.huCard);
    for (TableTiles::Meld& meld : seat.melds) check(meld.card);
    for (TableTiles::Discard& discard : seat.discards) check(discard.card);
  }
  return tiles;
}

bool lookAlike(LocalSeat seat, const TableTiles::Seat& one, const TableTiles::Seat& other) {
  return asSeen(seat, one) == asSeen(seat, other);
}

bool lookAlike(const TableTiles& one, const TableTiles& other) {
  const TableTiles a = bounded(one), b = bounded(other);
  return a.dingQueType == b.dingQueType && std::ranges::all_of(kLocalSeats, [&](LocalSeat seat) {
           return lookAlike(seat, a.seats[seat], b.seats[seat]);
         });
}
