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

// One line of a seat's settlement, as that seat reads it.
struct ResultRowData {
  enum Type { dataTypeGFXY = 1, dataTypeZIMO, dataTypeHU, dataTypeDAJIAO, dataTypeHUAZHU };

  Type type = dataTypeGFXY;
  std::string nickName;
  std::string description;
  std::vector<std::string> fans;  // what follows the description
  Coins money = 0;                // below 0 where the seat pays

  bool operator==(const ResultRowData&) const = default;
};

struct SeatResult {
  std::string nickName;
  std::vector<ResultRowData> listItemData;  // kong money first; none for a seat that the record leaves out
  Coins turnMoney = 0;
};

// What a hand has brought each seat. Plain data: it stays true when players leave and the table is cleared.
struct HandOutcome {
  std::array<SeatResult, 4> resultInfoList;  // by local seat
  bool isTopWin = false;                     // the own player's best ever

  Coins getResultMoney() const { return resultInfoList[kSeatMine].turnMoney; }
  bool winGame() const { return getResultMoney() > 0; }
};

// The players who have begun a hand, by local seat. They keep their places in it also when they leave.
struct Sitter {
  int mid = 0;
  std::string nickName;
};
using Seating = std::array<Sitter, kMahjongPlayerNum>;
// Where he began, or else where he sits now.
std::optional<LocalSeat> seatOf(const Seating& began, int mid);

// An amount of a server's, small enough for any sum of them to fit.
constexpr Coins checkedCoins(Coins coins) {
  constexpr Coins kMost = 1'000'000'000'000'000;
  return std::clamp(coins, -kMost, kMost);
}

// Read a record as soon as it comes: the stake is that of the table now. Whoever has no seat is skipped, and
// a record without the own seat gives nothing.
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord2& record, const Seating& began = {});
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord& record, const Seating& began = {});
std::optional<HandOutcome> outcomeOf(const server::BloodFlowRecord& record, const Seating& began = {});
