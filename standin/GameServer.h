#pragma once
#include <asio.hpp>
#include <memory>

#include "standin/Faults.h"
#include "standin/Lobby.h"
#include "standin/Log.h"

// Takes players' lines on the loopback address and hands what they say to the lobby.
class GameServer {
 public:
  // Port 0 takes a free one. Throws std::system_error when the port is taken.
  GameServer(asio::io_context& io, int port, Accounts& accounts, Faults& faults, Log& log);

  int port() const { return m_acceptor.local_endpoint().port(); }
  Lobby& lobby() { return m_lobby; }

 private:
  class Line;
  void accept();
  void acceptLater();

  asio::io_context& m_io;
  asio::ip::tcp::acceptor m_acceptor;
  asio::steady_timer m_pause;
  Faults& m_faults;
  Log& m_log;
  Lobby m_lobby;
};
