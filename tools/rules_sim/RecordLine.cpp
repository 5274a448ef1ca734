#include "RecordLine.h"

#include "wire/Shown.h"

// A line is the message's own list of fields. Replays are compared with kept ones byte for byte, so where
// their form differs from the wire's, a `reshape` says how.
namespace {

using Line = ShownMessage;

/// Puts these fields, new ones or ones that stand further on, before the named one.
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

void reshape(Line& line, const server::HuToTableRecord&) {
  for (Line& win : line["normalInfo"]) drop(win, {"beHu", "winMoney"});
}

void reshape(Line& line, const server::StopRoundRecord&) {
  for (Line& seat : line["resuleInfoList"]) {
    if (seat["isHu"] == 0) drop(seat, {"huType", "huCard", "paiType"});
    putBefore(seat, "huZhuUid", {{"huaZhuCount", seat["huZhuUid"].size()}});
    putBefore(seat, "dajiaoUid", {{"dajiaoCount", seat["dajiaoUid"].size()}});
    putBefore(seat, "turnMoney", {{"status", 1}});
    putBefore(seat, "cardList", {{"cardNum", seat["cardList"].size()}});
  }
  putBefore(line, "resuleInfoList", {{"result", 0}, {"activetime", 0}, {"stopGame", 1}});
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
    line.update(shown(known));
    reshape(line, known);
    return line.dump() + "\n";
  };
  return std::visit(written, record);
}
