#include "wire/TableMessages.h"

#include <nlohmann/json.hpp>

using nlohmann::json;

namespace server {

void GfxyToTable::fields(Io& io) {
  io.i32("userId", userId).i32("userMoney", userMoney).i16("gangType", gangType).u8("ziGang", ziGang);
  // For a kong on a discard, the discarder is sent before the list of the other payers.
  std::vector<Payer> others = userList;
  Payer discarder;
  if (ziGang == 1) {
    if (!others.empty()) {
      discarder = others.front();
      others.erase(others.begin());
    }
    io.record("discarder", discarder);
  }
  int count = io.count(Io::U8, others);
  if (ziGang == 1 && count > 4) count = 0;
  io.records("userList", count, others);
  if (io.reading()) {
    userList = others;
    if (ziGang == 1) userList.insert(userList.begin(), discarder);
  }
}

namespace {

void winFields(Io& io, ReconnectSuccess::Seat& seat, bool bloodFlow, bool ofSelf) {
  io.u8("isHu", seat.isHu);
  bool hasWon = bloodFlow && !ofSelf ? seat.isHu == 1 : seat.isHu > 0;
  if (!hasWon) return;
  io.u8("huType", seat.huType).u8("huCard", seat.huCard);
  if (bloodFlow) io.records("huInfo", Io::U8, seat.huInfo);
}

void deskFields(Io& io, ReconnectSuccess::Seat& seat) {
  io.bytes("pengList", Io::I16, seat.pengList).records("gangList", Io::I16, seat.gangList);
  io.records("outCardList", Io::I16, seat.outCardList).u8("isDingQue", seat.isDingQue);
  if (seat.isDingQue > 0) io.u8("dingQueType", seat.dingQueType);
}

}  // namespace

void ReconnectSuccess::fields(Io& io, bool bloodFlow) {
  io.i16("mjType", mjType).i16("mySeatId", mySeatId).i32("myMoney", myMoney).i16("myIsTing", myIsTing);
  io.i32("tai", tai).i32("di", di).i16("outCardTimeLimit", outCardTimeLimit);
  io.i16("operationTime", operationTime).i16("bankSeatId", bankSeatId).i16("diceCount", diceCount);
  io.i16("remainCardCount", remainCardCount);
  io.records("playerInfo", Io::I16, playerInfo, [&](Player& player) {
    io.i32("userId", player.userId).i16("seatId", player.seatId).i16("isAi", player.isAi);
    io.i16("isTing", player.isTing);
    winFields(io, player, bloodFlow, false);
    io.i16("cardCount", player.cardCount).text("userinfo", player.userinfo).i32("money", player.money);
    deskFields(io, player);
  });
  winFields(io, selfInfo, bloodFlow, true);
  io.bytes("cardList", Io::I16, selfInfo.cardList);
  deskFields(io, selfInfo);
  io.u8("isXueLiu", isXueLiu).u8("isSwap", isSwap).u8("addFanCard", addFanCard);
}

namespace {

// Reads a whole number, which servers send as a text.
std::optional<int64_t> wholeNumber(const json& object, const char* key) {
  auto member = object.find(key);
  if (member == object.end() || !(member->is_string() || member->is_number())) return std::nullopt;
  std::string text = member->is_string() ? member->get<std::string>() : member->dump();
  char* end = nullptr;
  long long number = std::strtoll(text.c_str(), &end, 10);
  if (text.empty() || *end != 0) return std::nullopt;
  return number;
}

}  // namespace

void NewMoney::fields(Io& io) {
  std::vector<std::string> texts;
  for (const Balance& balance : balances) {
    json object = {{"UID", std::to_string(balance.uid)}};
    if (balance.money) object["MONEY"] = std::to_string(*balance.money);
    if (balance.vip) object["VIP"] = std::to_string(*balance.vip);
    texts.push_back(object.dump());
  }
  io.texts("balances", Io::U8, texts);
  if (!io.reading()) return;
  for (const std::string& text : texts) {
    json object = json::parse(text, nullptr, false);
    if (!object.is_object()) continue;
    int uid = static_cast<int>(wholeNumber(object, "UID").value_or(0));
    balances.push_back({uid, wholeNumber(object, "MONEY"), wholeNumber(object, "VIP")});
  }
}

}  // namespace server
