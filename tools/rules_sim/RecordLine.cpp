#include "RecordLine.h"

#include <nlohmann/json.hpp>

/// Keeps the fields in the order in which they are listed here.
using Json = nlohmann::ordered_json;

template <class T>
struct nlohmann::adl_serializer<std::optional<T>> {
  static void to_json(Json& json, const std::optional<T>& value) { json = value ? Json(*value) : Json(); }
};

#define FIELDS(Record, ...)                                                   \
  static void to_json(Json& nlohmann_json_j, const Record& nlohmann_json_t) { \
    NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(NLOHMANN_JSON_TO, __VA_ARGS__))  \
  }
#define RECORD(Command, Record, ...)                 \
  template <>                                        \
  constexpr const char* kCommand<Record> = #Command; \
  FIELDS(Record, __VA_ARGS__)

namespace rules {

/// None for the records that are not about the play.
template <class Record>
constexpr const char* kCommand = nullptr;

FIELDS(GfxyToTable::Payer, userId, gangMoney)
FIELDS(HuToTableRecord::NormalInfo, huCount, userId, huType, fanNum, isGangShangPao, isQiangGangHu,
       isGangShangKaiHua, genNum, gangNum, paiType, huCard, fangPaoUserID, hjzyMoney)
FIELDS(StopRoundRecord::SeatResult, userId, isHu, huType, huCard, fangPaoUserId, isGangShangPao,
       isQiangGangHu, isGangShangKaiHua, paiType, fanNum, winMoney, siZhangNum, gangShangNum, gfxyMoney,
       isHuaZhu, huaZhuCount, huZhuUid, isDaJiao, dajiaoCount, dajiaoUid, dajiaoFanNum, dajiaoMoneyNum,
       status, turnMoney, totalMoney, cardNum, cardList)

RECORD(SERVER_BROADCAST_READY_START, ReadyStart, bankSeatId)
RECORD(SERVER_COMMAND_DEAL_CARD, DealCard, bankSeatId, shaiziNum, cardCount, cardList)
RECORD(SERVER_COMMAND_GRAB_CARD, GrabCard, cout, lastCard, operateValue, angang, bugang, grabFinal, none,
       qxfan, opTime)
RECORD(SERVER_BROADCAST_CURRENT_PLAYER, CurrentPlayer, userId, cout, card, grabFinal)
RECORD(SERVER_BROADCAST_OUT_CARD, OutCard, userId, card, operateValue, isUserTing, qxfan, opTime)
RECORD(SERVER_BROADCAST_TAKE_OPERATION, TakeOperation, userId, card, operateValue, beBlockServerSeatId)
RECORD(SERVER_BROADCAST_GFXY_TO_TABLE, GfxyToTable, userId, gangType, userMoney, userList)
RECORD(SERVER_COMMAND_OPEERATION_HINT, OperationHint, type, card, seatId)
RECORD(SERVER_BROADCAST_HU_TO_TABLE, HuToTableRecord, normalInfo)
RECORD(SERVER_BROADCAST_STOP_ROUND, StopRoundRecord, result, activetime, stopGame, resuleInfoList)
RECORD(SERVER_BROADCAST_USER_AI, UserAi, userId, aiType)

}  // namespace rules

/// A field that a record leaves out has no value so far; now its name goes too.
static void dropAbsent(Json& json) {
  if (json.is_object()) {
    for (auto field = json.begin(); field != json.end();)
      field = field->is_null() ? json.erase(field) : std::next(field);
  }
  if (json.is_structured()) {
    for (Json& part : json) dropAbsent(part);
  }
}

std::string lineOf(rules::Millis at, const rules::ServerRecord& record) {
  const auto line = [at]<class Record>(const Record& known) -> std::string {
    if constexpr (rules::kCommand<Record> == nullptr) {
      return "";
    } else {
      Json json{{"at", at}, {"cmd", rules::kCommand<Record>}};
      json.update(Json(known));
      dropAbsent(json);
      return json.dump() + "\n";
    }
  };
  return std::visit(line, record);
}
