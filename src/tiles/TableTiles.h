#pragma once

#include <array>
#include <optional>
#include <vector>

#include "data/GameConfig.h"
#include "data/Tiles.h"

using CardList = std::vector<CardValue>;

// All tiles on a table as plain data. The value 0 is a tile whose face nobody has told.
struct TableTiles {
  // What a seat has room for, beside kMahjongMaxNum tiles in its hand.
  static constexpr int kMaxMelds = 4, kMaxDiscards = 40;

  struct Meld {
    CardValue card = 0;
    OperatType opreatType = PUNG;  // PUNG, PUNG_KONG, AN_KONG or BU_KONG
    bool operator==(const Meld&) const = default;
  };
  struct Discard {
    CardValue card = 0;
    bool wonOn = false;  // in blood flow: it stays in the row, red
    bool operator==(const Discard&) const = default;
  };
  struct Seat {
    CardList hand;            // without the won tile; a tile just drawn is the last
    std::vector<Meld> melds;  // by their places: an added kong stays where its peng was
    std::vector<Discard>
        discards;          // also the one that still stands large before the seat; none that was taken
    CardValue huCard = 0;  // the seat has won with this tile and is out; never in blood flow
    bool open = false;     // the hand is over: its tiles and concealed kongs lie face up
    bool operator==(const Seat&) const = default;
  };

  std::array<Seat, kMahjongPlayerNum> seats;  // by LocalSeat
  std::optional<Suit> dingQueType;            // the own missing suit
  bool operator==(const TableTiles&) const = default;
};

// The same without what a table has no room for, and with 0 for each value that is no tile.
TableTiles bounded(TableTiles tiles);
CardList boundedHand(CardList hand);

// True when both are one picture. The order within a hand, the faces of tiles that show their backs in a
// hand, and how an open kong came about do not count.
bool lookAlike(const TableTiles& one, const TableTiles& other);
bool lookAlike(LocalSeat seat, const TableTiles::Seat& one, const TableTiles::Seat& other);  // bounded ones
