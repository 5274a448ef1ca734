#pragma once

#include "dialogs/Loading.h"
#include "game/WindowLauncher.h"
#include "table/TableFixture.h"

// A player who opens windows as `--open` does.
struct WindowFixture : TableFixture {
  using TableFixture::TableFixture;

  // Turns the television on if it is off, goes to the lobby or a table (Opener::place), and opens the window.
  void open(std::string_view name) {
    if (!game) startGame();
    WindowLauncher::getInstance().launch(openerNamed(name));
    ASSERT_TRUE(until([] { return !WindowLauncher::getInstance().isLaunching(); }))
        << Stage::getInstance().tree();
    settle();
  }
  // Goes to the lobby or a table and opens no window, for a test that prepares something first.
  void comeTo(Opener::Place place) {
    static constexpr Opener kNothing[] = {{"", Opener::kLobby, [](GameScene&) {}},
                                          {"", Opener::kTable, [](GameScene&) {}}};
    if (!game) startGame();
    WindowLauncher::getInstance().launch(kNothing[place]);
    ASSERT_TRUE(until(
        [] { return !WindowLauncher::getInstance().isLaunching() && SocketManager::getInstance().isOpen(); },
        60000))
        << Stage::getInstance().tree();
  }
  void comeToLobby() { comeTo(Opener::kLobby); }

  // Presses keys, and waits after each until nothing is loading.
  void go(const std::vector<Key>& keys) {
    for (const Key key : keys) {
      press(key);
      waitForLoading();
    }
  }

  // Makes all requests of this command fail in this way, until the next setFaults.
  void setFault(const std::string& command, const std::string& fault) {
    setFaults(nlohmann::json::array({{{"command", command}, {"fault", fault}}}).dump());
  }
  bool waitForLoading() {
    return until([] { return !findShown<Loading>(); });
  }
  // The contents of all requests of this command so far.
  std::vector<nlohmann::json> sentRequests(const std::string& command) const {
    std::vector<nlohmann::json> contents;
    for (const auto& request : requestsIn(folder))
      if (request["command"] == command) contents.push_back(request["told"]);
    return contents;
  }
};
