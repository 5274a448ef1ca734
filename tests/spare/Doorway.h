#pragma once

#include "dialogs/Loading.h"
#include "game/Door.h"
#include "table/Sofa.h"

// Somebody who comes to a window by `--open`.
struct Doorway : Sofa {
  using Sofa::Sofa;

  // Turns the television on, if it is off. From the lobby or the window's own place it may be done again.
  void open(std::string_view name) {
    if (!game) turnOn();
    Door::getInstance().leadTo(openerNamed(name));
    ASSERT_TRUE(until([] { return !Door::getInstance().isOnItsWay(); })) << Stage::getInstance().tree();
    settle();
  }
  // Where a window would open, for a test that prepares something first.
  void comeTo(Opener::Place place) {
    static constexpr Opener kNothing[] = {{"", Opener::kLobby, [](GameScene&) {}},
                                          {"", Opener::kTable, [](GameScene&) {}}};
    if (!game) turnOn();
    Door::getInstance().leadTo(kNothing[place]);
    ASSERT_TRUE(until(
        [] { return !Door::getInstance().isOnItsWay() && SocketManager::getInstance().isOpen(); }, 60000))
        << Stage::getInstance().tree();
  }
  void comeToLobby() { comeTo(Opener::kLobby); }

  // Each key when the wait before it is over.
  void go(const std::vector<Key>& keys) {
    for (const Key key : keys) {
      press(key);
      waitEnds();
    }
  }

  // The fault for each request of this command, until the next setFaults.
  void fail(const std::string& command, const std::string& fault) {
    setFaults(nlohmann::json::array({{{"command", command}, {"fault", fault}}}).dump());
  }
  bool waitEnds() {
    return until([] { return !seen<Loading>(); });
  }
  // What the servers were told with each request of this command.
  std::vector<nlohmann::json> asked(const std::string& command) const {
    std::vector<nlohmann::json> told;
    for (const auto& request : requestsIn(folder))
      if (request["command"] == command) told.push_back(request["told"]);
    return told;
  }
};
