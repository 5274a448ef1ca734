#include "Replay.h"

#include <limits>
#include <nlohmann/json.hpp>
#include <ostream>
#include <stdexcept>
#include <vector>

#include "RecordLine.h"
#include "rules/SingleGameServer.h"

using nlohmann::json;
using rules::Millis;
using rules::Wall;

namespace {
// Times and coins up to this stay exact in every reader of JSON, and their sums do not overflow.
constexpr std::int64_t kLargest = std::int64_t(1) << 53;

struct TimedCommand {
  Millis at;
  ClientCmdParam command;
};

struct Game {
  std::vector<Wall> walls;
  std::array<rules::Profile, 4> profiles;
  std::vector<TimedCommand> commands;
};

[[noreturn]] void refuse(const std::string& why) {
  throw std::runtime_error(why);
}

const json& member(const json& object, const std::string& name, const std::string& where) {
  if (!object.is_object()) refuse(where + " is not an object");
  const auto found = object.find(name);
  if (found == object.end()) refuse(where + " has no \"" + name + "\"");
  return *found;
}

const json& listIn(const json& object, const std::string& name) {
  const json& list = member(object, name, "the game");
  if (!list.is_array()) refuse("\"" + name + "\" is not a list");
  return list;
}

std::int64_t wholeNumber(const json& value, const std::string& where, std::int64_t limit) {
  if (!value.is_number_integer()) refuse(where + " is not a whole number");
  const bool isTooLarge = value.is_number_unsigned() && value.get<std::uint64_t>() > std::uint64_t(limit);
  const auto number = value.get<std::int64_t>();
  if (isTooLarge || number > limit || number < -limit) refuse(where + " is out of range");
  return number;
}

int smallNumber(const json& object, const std::string& name, const std::string& where) {
  return int(
      wholeNumber(member(object, name, where), where + " \"" + name + "\"", std::numeric_limits<int>::max()));
}

Wall wallOf(const json& list, const std::string& where) {
  Wall::Cards cards;
  std::array<int, 0x30> copies{};
  if (!list.is_array() || list.size() != cards.size()) refuse(where + " is not a list of 108 tiles");
  for (std::size_t i = 0; i < cards.size(); ++i) {
    const std::int64_t card = wholeNumber(list[i], where + "[" + std::to_string(i) + "]", 0xFF);
    if (!rules::isCard(int(card)) || ++copies[card] > 4) refuse(where + " is not four of each tile");
    cards[i] = int(card);
  }
  return Wall(cards);
}

ClientCmdParam commandOf(const json& entry, const std::string& where) {
  const json& name = member(entry, "cmd", where);
  if (name == "CLIENT_COMMAND_READY") return client::Ready{};
  if (name == "CLIENT_COMMAND_OUTCARD") return client::OutCard{smallNumber(entry, "card", where)};
  if (name == "CLIENT_COMMAND_REQUEST_AI") return client::RequestAi{smallNumber(entry, "type", where)};
  if (name != "CLIENT_COMMAND_TAKE_OPERATION") refuse(where + " has an unknown \"cmd\"");
  // Only concealed and added kongs need a tile, so it may be left out.
  const bool namesCard = entry.contains("cardValue");
  return client::TakeOperation{smallNumber(entry, "operatorValue", where),
                               namesCard ? smallNumber(entry, "cardValue", where) : 0};
}

Game gameOf(const std::string& text) {
  const json input = json::parse(text, nullptr, false);
  if (input.is_discarded()) refuse("the input is not JSON");

  Game game;
  for (const json& wall : listIn(input, "walls")) {
    game.walls.push_back(wallOf(wall, "walls[" + std::to_string(game.walls.size()) + "]"));
  }
  const json& coins = listIn(input, "coins");
  if (coins.size() != game.profiles.size()) refuse("\"coins\" is not a list of four");
  for (std::size_t i = 0; i < coins.size(); ++i) {
    game.profiles[i].userMoney = wholeNumber(coins[i], "coins[" + std::to_string(i) + "]", kLargest);
  }
  game.profiles[0].isRobot = false;
  Millis last = 0;
  for (const json& entry : listIn(input, "commands")) {
    const std::string where = "commands[" + std::to_string(game.commands.size()) + "]";
    const Millis at = wholeNumber(member(entry, "at", where), where + " \"at\"", kLargest);
    if (at < last) refuse(where + " \"at\" does not ascend");
    game.commands.push_back({at, commandOf(entry, where)});
    last = at;
  }
  return game;
}
}  // namespace

void replay(const std::string& text, std::ostream& out) {
  const Game game = gameOf(text);
  Millis now = 0;
  std::size_t hands = 0;
  rules::SingleGameServer server(
      game.profiles,
      [&] {
        if (hands == game.walls.size()) refuse("there is no wall for hand " + std::to_string(hands + 1));
        return game.walls[hands++];
      },
      [&](const rules::ServerRecord& record) { out << lineOf(now, record); });

  const auto playUntil = [&](Millis end) {
    for (auto next = server.nextStepAt(); next && *next <= end; next = server.nextStepAt()) {
      now = *next;
      server.takeStep(now);
    }
  };
  for (const TimedCommand& timed : game.commands) {
    playUntil(timed.at);
    now = timed.at;
    server.onMsgServerDeal(now, timed.command);
  }
  playUntil(std::numeric_limits<Millis>::max());
}
