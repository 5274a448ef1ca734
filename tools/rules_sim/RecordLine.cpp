#include "RecordLine.h"

#include "wire/MessageJson.h"

// A line lists a message's fields. The format of the lines never changes, so that old and new replays can be
// compared byte for byte. If a message's fields differ from that format, a `reshape` adapts the line.
namespace {
using Line = MessageJson;

// Puts `fields` before the field `name`. Any of them that already follows `name` is moved.
void putBefore(Line& line, const char* name, const Line& fields) {
  Line shaped;
  for (const auto& [key, value] : line.items()) {
    if (key == name) shaped.update(fields);
    shaped[key] = value;
  }
  line = std::move(shaped);
}

void drop(Line& line, std::initializer_list<const char*> names) {
  for (const char* name : names) line.erase(name);
}

template <class Record>
void reshape(Line&, const Record&) {}

void reshape(Line& line, const server::DealCard& deal) {
  putBefore(line, "cardList", {{"cardCount", deal.cardList.size()}});
  drop(line, {"addFanCard", "serviceFee"});
}

void reshape(Line& line, const server::GrabCard& draw) {
  putBefore(line, "drawn", {{"cout", 1}, {"lastCard", *draw.lastCard}});
  drop(line, {"drawn"});
  for (const char* kongs : {"angang", "bugang"}) std::erase(line[kongs].get_ref<Line::array_t&>(), 0);
}

void reshape(Line& line, const server::CurrentPlayer& draw) {
  putBefore(line, "cards", {{"cout", 1}, {"card", draw.cards.front()}});
  drop(line, {"cards"});
}

void reshape(Line& line, const server::TakeOperation& claim) {
  putBefore(line, "operateValue", {{"card", claim.card}});
}

void reshape(Line& line, const server::GfxyToTable& kong) {
  putBefore(line, "userMoney", {{"gangType", kong.gangType}});
  if (kong.ziGang) line["userList"].insert(line["userList"].begin(), line["discarder"]);
  drop(line, {"ziGang", "discarder"});
}

void reshape(Line& line, const server::OperationHint&) {
  drop(line, {"fanShu"});
}

// Settlements are written with all that the rules know, which is more than a packet has.

void reshape(Line& line, const server::HuToTableRecord& record) {
  drop(line, {"xueLiuInfo"});
  Line& wins = line["normalInfo"] = Line::array();
  for (const auto& win : record.normalInfo)
    wins.push_back({{"huCount", win.huCount},
                    {"userId", win.userId},
                    {"huType", win.huType},
                    {"fanNum", win.fanNum},
                    {"isGangShangPao", win.isGangShangPao},
                    {"isQiangGangHu", win.isQiangGangHu},
                    {"isGangShangKaiHua", win.isGangShangKaiHua},
                    {"genNum", win.genNum},
                    {"gangNum", win.gangNum},
                    {"paiType", win.paiType},
                    {"huCard", win.huCard},
                    {"fangPaoUserID", win.fangPaoUserID},
                    {"hjzyMoney", win.hjzyMoney}});
}

Line lineOf(const server::StopRoundRecord::Seat& seat) {
  Line line{{"userId", seat.userId},
            {"isHu", seat.isHu},
            {"huType", seat.huType.value_or(0)},
            {"huCard", seat.huCard.value_or(0)},
            {"fangPaoUserId", seat.fangPaoUserId},
            {"isGangShangPao", seat.isGangShangPao},
            {"isQiangGangHu", seat.isQiangGangHu},
            {"isGangShangKaiHua", seat.isGangShangKaiHua},
            {"paiType", seat.paiType.value_or(0)},
            {"fanNum", seat.fanNum},
            {"winMoney", seat.winMoney},
            {"siZhangNum", seat.siZhangNum},
            {"gangShangNum", seat.gangShangNum},
            {"gfxyMoney", seat.gfxyMoney},
            {"isHuaZhu", seat.isHuaZhu},
            {"huaZhuCount", seat.huZhuUid.size()},
            {"huZhuUid", seat.huZhuUid},
            {"isDaJiao", seat.isDaJiao},
            {"dajiaoCount", seat.dajiaoUid.size()},
            {"dajiaoUid", seat.dajiaoUid},
            {"dajiaoFanNum", seat.dajiaoFanNum},
            {"dajiaoMoneyNum", seat.dajiaoMoneyNum},
            {"status", seat.status},
            {"turnMoney", seat.turnMoney},
            {"totalMoney", seat.totalMoney},
            {"cardNum", seat.cardList.size()},
            {"cardList", seat.cardList}};
  if (seat.isHu == 0) drop(line, {"huType", "huCard", "paiType"});
  return line;
}

void reshape(Line& line, const server::StopRoundRecord& record) {
  drop(line, {"resuleInfoList"});
  for (const auto& seat : record.resuleInfoList) line["resuleInfoList"].push_back(lineOf(seat));
}

bool isAboutPlay(int command) {
  return command != server::LoginRoomSuccess::command && command != server::LevelAndName::command &&
         command != server::UserChat::command && command != server::SendFace::command;
}
}  // namespace

std::string lineOf(rules::Millis at, const rules::ServerRecord& record) {
  const auto written = [at](const auto& known) -> std::string {
    if (!isAboutPlay(known.command)) return "";
    Line line{{"at", at}, {"cmd", commandName(known.command)}};
    line.update(toJson(known));
    reshape(line, known);
    return line.dump() + "\n";
  };
  return std::visit(written, record);
}
