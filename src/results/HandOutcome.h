#pragma once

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

// Read a record as soon as it comes: seats, names and stake are those of the table now. Whoever is not at the
// table is skipped, and a record without the own seat gives nothing.
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord2& record);
std::optional<HandOutcome> outcomeOf(const server::StopRoundRecord& record);
std::optional<HandOutcome> outcomeOf(const server::BloodFlowRecord& record);
