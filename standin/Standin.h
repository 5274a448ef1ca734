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
  };
  // Both listen when this returns. Throws a std::exception that says what is in the way.
  explicit Standin(const Options& options);

  int webPort() const { return m_web.port(); }
  int gamePort() const { return m_game.port(); }

 private:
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
