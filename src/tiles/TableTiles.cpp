#include "tiles/TableTiles.h"

#include <algorithm>

namespace {
template <class T>
void cut(std::vector<T>& list, size_t most) {
  list.resize(std::min(list.size(), most));
}

TableTiles asSeen(TableTiles tiles) {
  for (TableTiles::Seat& seat : tiles.seats) {
    if (&seat != &tiles.seats[kSeatMine] && !seat.open) std::ranges::fill(seat.hand, 0);
    std::ranges::sort(seat.hand);
    for (TableTiles::Meld& meld : seat.melds)
      if (!an_gang(meld.opreatType))
        meld.opreatType = operatorValueHasGang(meld.opreatType) ? PUNG_KONG : PUNG;
  }
  return tiles;
}
}  // namespace

TableTiles bounded(TableTiles tiles) {
  const auto check = [](CardValue& card) { card = rules::isCard(card) ? card : 0; };
  for (TableTiles::Seat& seat : tiles.seats) {
    cut(seat.hand, kMahjongMaxNum);
    cut(seat.melds, TableTiles::kMaxMelds);
    cut(seat.discards, TableTiles::kMaxDiscards);
    check(seat.huCard);
    for (CardValue& card : seat.hand) check(card);
    for (TableTiles::Meld& meld : seat.melds) check(meld.card);
    for (TableTiles::Discard& discard : seat.discards) check(discard.card);
  }
  return tiles;
}

bool lookAlike(const TableTiles& one, const TableTiles& other) {
  return asSeen(bounded(one)) == asSeen(bounded(other));
}
