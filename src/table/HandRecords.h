#pragma once

#include <map>

#include "table/TableState.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

// The door through which the messages of a hand come in. Behind it every seat exists, every tile is real or
// face down, and no list or time is longer than a table has room for. Whoever cannot be placed is left out.

CardValue checkedCard(int card);
CardList checkedHand(const std::vector<int>& cards);
std::optional<Suit> checkedSuit(std::optional<int> suit);
// What was told, or else the table's own limit.
int checkedSeconds(int told, int otherwise = 0);

// None for a win, which has a message of its own.
std::optional<MeldMade> meldOf(const HandState& hand, const server::TakeOperation& taken);

using CoinChanges = std::map<int, Coins>;  // by user id, one sum for each
CoinChanges coinChangesOf(const server::GfxyToTable& kong);

struct WinsTold {
  std::vector<TileWon> tiles;
  CoinChanges coins;
};
WinsTold winsOf(const HandState& hand, const server::HuToTableRecord2& record);
WinsTold winsOf(const HandState& hand, const server::HuToTableRecord& record, bool isXueLiu);

struct EndTold {
  struct Seat {
    int mid = 0;
    LocalSeat seat = kSeatMine;
    CardList cards;
    Coins turnMoney = 0;
    std::optional<Coins> totalMoney;
  };
  std::vector<Seat> seats;
  std::vector<TileWon> lastWins;  // that no message has told before
  CardList robbedKongs;
  FinalChecks checks;
};
EndTold endOf(const HandState& hand, const server::StopRoundRecord2& record, bool isXueLiu);
EndTold endOf(const HandState& hand, const server::StopRoundRecord& record);
EndTold endOf(const HandState& hand, const server::BloodFlowRecord& record);

// The hand as it lies when the player comes back. The players must have their seats.
HandState handOf(const server::ReconnectSuccess& record, bool isXueLiu);
