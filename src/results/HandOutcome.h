#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "data/GameConfig.h"

namespace server {
struct StopRoundRecord;
struct StopRoundRecord2;
struct BloodFlowRecord;
}  // namespace server

// One line of a seat's settlement, from that seat's point of view.
struct ResultRowData {
  enum Type { dataTypeGFXY = 1, dataTypeZIMO, dataTypeHU, dataTypeDAJIAO, dataTypeHUAZHU };

  Type type = dataTypeGFXY;
  std::string nickName;
  std::string description;
  std::vector<std::string> fans;  // fans and remarks, shown after the description
  Coins money = 0;                // below 0 where the seat pays

  bool operator==(const ResultRowData&) const = default;
};

struct SeatResult {
  std::string nickName;
  std::vector<ResultRowData> listItemData;  // kong money first; empty for a seat that is not in the record
  Coins turnMoney = 0;
};

// What each seat has won or lost. Plain data: it stays valid when players leave and the table is cleared.
struct HandOutcome {
  std::array<SeatResult, 4> resultInfoList;  // by local seat
  bool isTopWin = false;                     // the player's best result ever

  Coins getResultMoney() const { return resultInfoList[kSeatMine].turnMoney; }
  bool winGame() const { return getResultMoney() > 0; }
};

// A player who began the hand. Seating keeps these players by local seat, even if they leave.
struct SeatedPlayer {
  int mid = 0;
  std::string nickName;
};
using Seating = std::array<SeatedPlayer, kMahjongPlayerNum>;
// Returns the seat that the player had when the hand began. If he had none, returns his current seat.
std::optional<LocalSeat> seatOf(const Seating& seating, int mid);

// Limits an amount from a server, so that the sum of several cannot overflow.
constexpr Coins checkedCoins(Coins coins) {
  constexpr Coins kMost = 1'000'000'000'000'000;
  return std::clamp(coins, -kMost, kMost);
}

// Call these as soon as the record has arrived, since they use the stake of the current table. Players
// without a seat are skipped; a record without the player himself gives nullopt.
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord2& record, const Seating& seating = {});
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord& record, const Seating& seating = {});
std::optional<HandOutcome> outcomeOf(const server::BloodFlowRecord& record, const Seating& seating = {});
