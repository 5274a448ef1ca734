#pragma once
#include <asio.hpp>
#include <filesystem>
#include <thread>

#include "standin/GameServer.h"
#include "standin/WebServer.h"

// The web API and the game server, for as long as the object lives.
class Standin {
 public:
  struct Options {
    int webPort = 0, gamePort = 0;  // 0: any free one
    std::filesystem::path data;     // where the accounts are kept
    std::filesystem::path faults, log;
    WebApi::Clock clock = [] { return static_cast<int64_t>(std::time(nullptr)); };
    double pace = 1;         // how many times as fast as usual the house plays
    uint32_t seed = 1;       // of walls and house players
    bool isStepped = false;  // time stands still at the tables but for `pass`
  };
  // Both listen when this returns. Throws a std::exception that says what is in the way.
  explicit Standin(const Options& options);

  // For a client in this process: both return when what has arrived is answered.
  void answerRequests() { m_web.catchUp(); }
  void answerPackets();

  int webPort() const { return m_web.port(); }
  int gamePort() const { return m_game.port(); }

  // For tests. Each has happened when it returns, and what the server had to say is on its way.
  void pass(double ms);
  // The next hand that is dealt; see Luck::stackWall. Who opens a table has seat 0 and deals its first hand.
  void stackWall(const std::vector<int>& firstTiles);
  void cutLine(int mid);
  int64_t coinsOf(int mid);
  // The player is told.
  void setCoins(int mid, int64_t coins);

 private:
  template <class Work>
  auto onIo(Work work) {
    return asio::post(m_io, asio::use_future(std::move(work))).get();
  }

  asio::io_context m_io;
  Faults m_faults;
  Log m_log;
  Accounts m_accounts;
  GameServer m_game;
  WebApi m_api;
  // Runs all of the above, so that nothing there needs a lock.
  struct Runner {
    explicit Runner(asio::io_context& io) : m_io(io), m_thread([this] { m_io.run(); }) {}
    ~Runner() {
      m_io.stop();
      m_thread.join();
    }
    asio::io_context& m_io;
    std::thread m_thread;
  } m_runner;
  WebServer m_web;
};
