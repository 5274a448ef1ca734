#pragma once
#include <asio.hpp>
#include <memory>

#include "standin/Faults.h"
#include "standin/Lobby.h"
#include "standin/Log.h"

// Accepts connections on the loopback address and passes their messages, and the time, to the lobby.
class GameServer {
 public:
  // Port 0 means any free one. Throws std::runtime_error when the port is taken. If isStepped, time passes
  // only by pass().
  GameServer(asio::io_context& io, int port, Accounts& accounts, Faults& faults, Log& log,
             const Lobby::Options& options, bool isStepped);

  int port() const { return m_acceptor.local_endpoint().port(); }
  Lobby& lobby() { return m_lobby; }

  // Does everything that is due, saves the accounts and sets the timer. Call it before and after each event.
  void runDueSteps();
  // Advances the stepped time, from any thread. Returns true if something is due: then call runDueSteps().
  bool pass(double ms);
  void disconnect(int mid);

 private:
  class Connection;
  void accept();
  void retryAccept();

  online::Millis now() const;
  // A copy, since connections may end during a loop over them.
  std::vector<std::shared_ptr<Connection>> connections() const {
    return {m_connections.begin(), m_connections.end()};
  }

  asio::io_context& m_io;
  asio::ip::tcp::acceptor m_acceptor;
  asio::steady_timer m_retryTimer, m_stepTimer;
  Accounts& m_accounts;
  Faults& m_faults;
  Log& m_log;
  Lobby m_lobby;
  std::list<std::shared_ptr<Connection>> m_connections;
  std::chrono::steady_clock::time_point m_start = std::chrono::steady_clock::now();
  const bool m_isStepped;
  std::atomic<double> m_steppedTime = 0;
  std::atomic<online::Millis> m_nextStepAt = 0;
};
