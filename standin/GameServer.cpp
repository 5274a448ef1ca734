#include "standin/GameServer.h"

#include <array>
#include <deque>

#include "wire/ServerMessages.h"
#include "wire/Shown.h"

using asio::ip::tcp;

namespace {

// What a player who does not listen may leave unread.
constexpr size_t kMostUnsent = 4 << 20;

void setLength(std::string& packet, size_t length) {
  for (size_t i = 0; i < kLengthSize; ++i) packet[i] = static_cast<char>(length >> 8 * (kLengthSize - 1 - i));
}

std::string damaged(std::string packet, Fault::Kind fault) {
  if (fault == Fault::Cut) {  // half of the fields, in a packet that ends there
    packet.resize(kHeaderSize + (packet.size() - kHeaderSize) / 2);
    setLength(packet, packet.size() - kLengthSize);
  }
  if (fault == Fault::Length) setLength(packet, packet.size() - kLengthSize + 100);
  return packet;
}

}  // namespace

class GameServer::Line : public Guest, public std::enable_shared_from_this<Line> {
 public:
  Line(GameServer& server, tcp::socket socket)
      : m_server(server), m_socket(std::move(socket)), m_delay(server.m_io) {}

  void read() {
    m_socket.async_read_some(asio::buffer(m_arrived),
                             [self = shared_from_this()](asio::error_code error, size_t size) {
                               if (error) return self->end();
                               self->m_stream.feed({self->m_arrived.data(), size});
                               self->hear();
                             });
  }

  void say(const std::string& packet) override {
    if (!m_socket.is_open()) return;
    if (m_unsentSize > kMostUnsent) return closeSocket();  // not `end`: a table may be speaking
    logAnswer(packet);
    m_unsent.push_back(damaged(packet, m_fault.kind));
    m_unsentSize += m_unsent.back().size();
    if (m_unsent.size() == 1) write();
  }

  void hangUp() override {
    m_isClosing = true;
    if (m_unsent.empty()) end();
  }

 private:
  // Hears what has arrived, packet by packet, then waits for more.
  void hear() {
    while (m_socket.is_open() && !m_isClosing) {
      auto packet = m_stream.next();
      if (!packet) return m_stream.broken() ? end() : read();
      ClientCmdParam param = readClientMessage(*packet);
      if (m_server.m_log.isOn()) m_server.m_log.write("client", commandName(packet->command), shown(param));
      m_fault = m_server.m_faults.next(commandName(packet->command));
      if (m_fault.kind == Fault::Drop) return end();
      if (m_fault.kind == Fault::Delay) return hearLater(*packet, param);
      if (m_fault.kind == Fault::Refuse)
        m_server.m_lobby.refuse(*this, packet->command);
      else if (m_fault.kind != Fault::Silence)
        m_server.m_lobby.hear(*this, packet->command, param);
      m_fault = {};
    }
    if (!m_socket.is_open()) end();
  }

  void hearLater(const Packet& packet, const ClientCmdParam& param) {
    m_delay.expires_after(std::chrono::milliseconds(static_cast<int64_t>(m_fault.seconds * 1000)));
    m_delay.async_wait([self = shared_from_this(), command = packet.command, param](asio::error_code error) {
      if (error) return;
      self->m_fault = {};
      self->m_server.m_lobby.hear(*self, command, param);
      self->hear();
    });
  }

  void write() {
    asio::async_write(m_socket, asio::buffer(m_unsent.front()),
                      [self = shared_from_this()](asio::error_code error, size_t size) {
                        if (error) return self->end();
                        self->m_unsentSize -= size;
                        self->m_unsent.pop_front();
                        if (!self->m_unsent.empty()) return self->write();
                        if (self->m_isClosing) self->end();
                      });
  }

  void logAnswer(const std::string& bytes) {
    if (!m_server.m_log.isOn()) return;
    Packet packet = readPacket(bytes);
    m_server.m_log.write("server", commandName(packet.command), shownServerPacket(packet));
  }

  // Whoever reads or writes next hears of it and ends the line.
  void closeSocket() {
    asio::error_code ignored;  // it may be closed already
    m_socket.close(ignored);
  }

  void end() {
    m_server.m_lobby.forget(*this);
    m_delay.cancel();
    closeSocket();
  }

  GameServer& m_server;
  tcp::socket m_socket;
  asio::steady_timer m_delay;
  PacketStream m_stream;
  std::array<char, 2048> m_arrived;
  std::deque<std::string> m_unsent;
  size_t m_unsentSize = 0;
  bool m_isClosing = false;
  Fault m_fault;  // of the command that is being answered
};

GameServer::GameServer(asio::io_context& io, int port, Accounts& accounts, Faults& faults, Log& log)
    : m_io(io),
      m_acceptor(io, tcp::endpoint(asio::ip::address_v4::loopback(), static_cast<uint16_t>(port))),
      m_pause(io),
      m_faults(faults),
      m_log(log),
      m_lobby(accounts, this->port()) {
  accept();
}

void GameServer::accept() {
  m_acceptor.async_accept([this](asio::error_code error, tcp::socket socket) {
    if (error == asio::error::operation_aborted) return;
    if (error) return acceptLater();
    socket.set_option(tcp::no_delay(true), error);
    std::make_shared<Line>(*this, std::move(socket))->read();
    accept();
  });
}

// After an error, which mostly means that there are too many lines.
void GameServer::acceptLater() {
  m_pause.expires_after(std::chrono::milliseconds(100));
  m_pause.async_wait([this](asio::error_code error) {
    if (!error) accept();
  });
}
