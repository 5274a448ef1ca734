#include "RecordLine.h"

#include <nlohmann/json.hpp>

/// Keeps the fields in the order in which they are listed here.
using Json = nlohmann::ordered_json;

template <class T>
struct nlohmann::adl_serializer<std::optional<T>> {
  static void to_json(Json& json, const std::optional<T>& value) { json = value ? Json(*value) : Json(); }
};

#define FIELDS(Record, ...)                                                          \
  static void to_json(Json& nlohmann_json_j, const Record& nlohmann_json_t) {        \
    NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(NLOHMANN_JSON_TO, __VA_ARGS__))         \
  }

namespace rules {

FIELDS(ReadyStart, bankSeatId)
FIELDS(DealCard, bankSeatId, shaiziNum, cardCount, cardList)
FIELDS(GrabCard, cout, lastCard, operateValue, angang, bugang, grabFinal, none, qxfan, opTime)
FIELDS(CurrentPlayer, userId, cout, card, grabFinal)
FIELDS(OutCard, userId, card, operateValue, isUserTing, qxfan, opTime)
FIELDS(TakeOperation, userId, card, operateValue, beBlockServerSeatId)
FIELDS(GfxyToTable::Payer, userId, gangMoney)
FIELDS(GfxyToTable, userId, gangType, userMoney, userList)
FIELDS(OperationHint, type, card, seatId)
FIELDS(HuToTableRecord::NormalInfo, huCount, userId, huType, fanNum, isGangShangPao, isQiangGangHu,
       isGangShangKaiHua, genNum, gangNum, paiType, huCard, fangPaoUserID, hjzyMoney)
FIELDS(HuToTableRecord, normalInfo)
FIELDS(StopRoundRecord::SeatResult, userId, isHu, huType, huCard, fangPaoUserId, isGangShangPao, isQiangGangHu,
       isGangShangKaiHua, paiType, fanNum, winMoney, siZhangNum, gangShangNum, gfxyMoney, isHuaZhu, huaZhuCount,
       huZhuUid, isDaJiao, dajiaoCount, dajiaoUid, dajiaoFanNum, dajiaoMoneyNum, status, turnMoney, totalMoney, cardNum,
       cardList)
FIELDS(StopRoundRecord, result, activetime, stopGame, resuleInfoList)
FIELDS(UserAi, userId, aiType)

static const char* commandOf(const ReadyStart&) { return "SERVER_BROADCAST_READY_START"; }
static const char* commandOf(const DealCard&) { return "SERVER_COMMAND_DEAL_CARD"; }
static const char* commandOf(const GrabCard&) { return "SERVER_COMMAND_GRAB_CARD"; }
static const char* commandOf(const CurrentPlayer&) { return "SERVER_BROADCAST_CURRENT_PLAYER"; }
static const char* commandOf(const OutCard&) { return "SERVER_BROADCAST_OUT_CARD"; }
static const char* commandOf(const TakeOperation&) { return "SERVER_BROADCAST_TAKE_OPERATION"; }
static const char* commandOf(const GfxyToTable&) { return "SERVER_BROADCAST_GFXY_TO_TABLE"; }
static const char* commandOf(const OperationHint&) { return "SERVER_COMMAND_OPEERATION_HINT"; }
static const char* commandOf(const HuToTableRecord&) { return "SERVER_BROADCAST_HU_TO_TABLE"; }
static const char* commandOf(const StopRoundRecord&) { return "SERVER_BROADCAST_STOP_ROUND"; }
static const char* commandOf(const UserAi&) { return "SERVER_BROADCAST_USER_AI"; }

}  // namespace rules

/// A field that a record leaves out has no value so far; now its name goes too.
static void dropAbsent(Json& json) {
  if (json.is_object()) {
    for (auto field = json.begin(); field != json.end();) field = field->is_null() ? json.erase(field) : std::next(field);
  }
  if (json.is_structured()) {
    for (Json& part : json) dropAbsent(part);
  }
}

std::string lineOf(rules::Millis at, const rules::ServerRecord& record) {
  return std::visit(
      [at](const auto& known) -> std::string {
        if constexpr (requires { commandOf(known); }) {
          Json json{{"at", at}, {"cmd", commandOf(known)}};
          json.update(Json(known));
          dropAbsent(json);
          return json.dump() + "\n";
        } else {
          return {};
        }
      },
      record);
}
