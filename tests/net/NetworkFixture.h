#pragma once

#include <fstream>

#include "data/GameData.h"
#include "engine/HttpClient.h"
#include "net/HttpModule.h"
#include "net/SocketManager.h"
#include "standin/Standin.h"
#include "support/ServerLog.h"
#include "support/TestEngine.h"

// The client's network code, and stand-in servers with the faults that a test sets.
struct NetworkFixture : testing::Test {
  void start(const std::string& faults = "[]") {
    std::ofstream(folder + "/faults.json") << faults;
    servers.emplace(
        Standin::Options{.data = folder, .faults = folder + "/faults.json", .log = folder + "/log"});
    data.constants.CommonUrl = "http://127.0.0.1:" + std::to_string(servers->webPort()) + "/";
  }
  // Plays on until all requests are answered. The game's time stands still while the servers work.
  void waitForReplies() {
    HttpClient& client = HttpClient::getInstance();
    while (client.busy()) {
      while (client.performTransfers(100) > 0) {
      }
      play.frames(1);
    }
  }
  JsonNode ask(const std::string& command, const nlohmann::json& param = nlohmann::json::object()) {
    JsonNode answer;
    bool isAnswered = false;
    web.execute(command, param, [&](const JsonNode& reply) { answer = reply, isAnswered = true; });
    waitForReplies();
    EXPECT_TRUE(isAnswered) << command;
    return answer;
  }
  void logIn(const std::string& name = "小明") {
    data.players.myself().initPhpUserData(
        ask("requestLogin", {{"sitemid", "TV_1"}, {"nick", name}})["userinfo"]);
  }
  std::string sentCommands() const { return commandsIn(folder); }

  TestEngine play{1280, 800, "desktop", TEST_FILES "/../../assets"};
  std::string folder = play.app.options().data;
  GameData data;
  HttpModule web;
  SocketManager connection;
  std::optional<Standin> servers;
};
