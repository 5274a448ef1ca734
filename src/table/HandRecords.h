#pragma once

#include <map>

#include "table/TableState.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

// Checks the messages of a hand for the table. In the returned data every seat exists, every tile is valid or
// 0, and no list or time is longer than a table allows. Only CoinChanges may name players without a seat.

CardValue checkedCard(int card);
CardList checkedHand(const std::vector<int>& cards);
std::optional<Suit> checkedSuit(std::optional<int> suit);
// The server's time, or `fallback` if it has sent none.
int checkedSeconds(int seconds, int fallback = 0);

// nullopt if the operation is no meld. A win has a message of its own.
std::optional<MeldMade> meldOf(const HandState& hand, const server::TakeOperation& taken);

using CoinChanges = std::map<int, Coins>;  // by user id, one sum for each
CoinChanges coinChangesOf(const server::GfxyToTable& kong);

struct ReportedWins {
  std::vector<TileWon> tiles;
  CoinChanges coins;
};
ReportedWins winsOf(const HandState& hand, const server::HuToTableRecord2& record);
ReportedWins winsOf(const HandState& hand, const server::HuToTableRecord& record, bool isXueLiu);

struct HandEnd {
  struct Seat {
    int mid = 0;
    LocalSeat seat = kSeatMine;
    CardList cards;
    Coins turnMoney = 0;
    std::optional<Coins> totalMoney;
  };
  std::vector<Seat> seats;
  std::vector<TileWon> lastWins;  // wins that no earlier message has reported
  CardList robbedKongs;
  FinalChecks checks;
};
HandEnd endOf(const HandState& hand, const server::StopRoundRecord2& record, bool isXueLiu);
HandEnd endOf(const HandState& hand, const server::StopRoundRecord& record);
HandEnd endOf(const HandState& hand, const server::BloodFlowRecord& record);

// Returns the running hand after a reconnection. The players must be seated already.
HandState handOf(const server::ReconnectSuccess& record, bool isXueLiu);
