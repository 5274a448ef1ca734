#include "standin/GameServer.h"

#include <array>
#include <deque>
#include <utility>

#include "wire/MessageJson.h"
#include "wire/ServerMessages.h"

using asio::ip::tcp;
using namespace online;

namespace {

// Bytes that a client may leave unread before its connection is closed.
constexpr size_t kMostUnsent = 4 << 20;

void setLength(std::string& packet, size_t length) {
  for (size_t i = 0; i < kLengthSize; ++i) packet[i] = static_cast<char>(length >> 8 * (kLengthSize - 1 - i));
}

tcp::acceptor acceptorOn(asio::io_context& io, int port) {
  try {
    return {io, tcp::endpoint(asio::ip::address_v4::loopback(), static_cast<uint16_t>(port))};
  } catch (const asio::system_error&) {
    throw std::runtime_error("port " + std::to_string(port) + " is not free");
  }
}

std::string damaged(std::string packet, Fault::Kind fault) {
  if (fault == Fault::Cut) {  // keeps half of the body, and corrects the length
    packet.resize(kHeaderSize + (packet.size() - kHeaderSize) / 2);
    setLength(packet, packet.size() - kLengthSize);
  }
  if (fault == Fault::Length) setLength(packet, packet.size() - kLengthSize + 100);
  return packet;
}

}  // namespace

// A client's connection. Reads and writes without blocking, so that no client holds up the others.
class GameServer::Connection : public Client, public std::enable_shared_from_this<Connection> {
 public:
  Connection(GameServer& server, tcp::socket socket) : m_server(server), m_socket(std::move(socket)) {}

  void listen() {
    if (!m_socket.is_open()) return end();
    if (m_isClosing || std::exchange(m_isListening, true)) return;
    m_socket.async_wait(tcp::socket::wait_read, [self = shared_from_this()](asio::error_code error) {
      self->m_isListening = false;
      if (error) {
        self->end();
      } else {
        self->read();
      }
    });
  }

  // Handles what has arrived, then waits for more.
  void read() {
    if (m_isClosing) return;
    std::array<char, 8192> arrived;
    asio::error_code error;
    const size_t size = m_socket.read_some(asio::buffer(arrived), error);
    if (error && error != asio::error::would_block) return endAfterRequests();
    m_stream.feed({arrived.data(), size});
    handleRequests();
  }

  // Must not call the lobby, since a table may be calling this function.
  void sendPacket(const std::string& packet) override {
    if (!m_socket.is_open()) return;
    const Fault fault = faultOf(readPacket(packet).command);
    if (fault.kind == Fault::Drop || m_unsent.size() > kMostUnsent) return closeSocket();
    if (fault.kind == Fault::Silence || fault.kind == Fault::Refuse) return;
    logAnswer(packet);
    const Millis now = m_server.now();
    Millis due = m_delayedPackets.empty() ? now : m_delayedPackets.back().due;
    if (fault.kind == Fault::Delay) due = std::max(due, now + static_cast<Millis>(fault.seconds * 1000));
    m_delayedPackets.push_back({due, damaged(damaged(packet, fault.kind), m_fault.kind)});
    release(now);
    // Calls runDueSteps() to set the timer for this packet, since not every caller of sendPacket() does.
    if (m_delayedPackets.size() == 1)
      asio::post(m_server.m_io, [&server = m_server] { server.runDueSteps(); });
  }

  void close() override {
    m_isClosing = true;
    m_requests.clear();
    write();
  }

  // When the first delayed request or packet is due. Later ones wait for it.
  Millis heldUntil() const {
    return std::min(m_delayedPackets.empty() ? kNever : m_delayedPackets.front().due,
                    m_requests.empty() ? kNever : m_requests.front().due);
  }
  void release(Millis now) {
    for (; !m_delayedPackets.empty() && m_delayedPackets.front().due <= now; m_delayedPackets.pop_front())
      m_unsent += m_delayedPackets.front().packet;
    write();
    // answerDelayed() is called later, since a table may be calling this.
    if (!m_requests.empty() && m_requests.front().due <= now)
      asio::post(m_server.m_io, [self = shared_from_this()] { self->answerDelayed(); });
  }

  void end() {
    if (std::exchange(m_hasEnded, true)) return;
    const auto self = shared_from_this();
    closeSocket();
    m_server.m_connections.remove(self);
    m_server.runDueSteps();
    m_server.m_lobby.forget(*this);
    m_server.runDueSteps();
  }

 private:
  struct DelayedPacket {
    Millis due;
    std::string packet;
  };
  struct Request {
    Millis due;
    int command;
    ClientCmdParam param;
    Fault fault;
  };

  void handleRequests() {
    while (m_socket.is_open() && !m_isClosing) {
      auto packet = m_stream.next();
      if (!packet && m_stream.broken()) return endAfterRequests();
      if (!packet) return listen();
      Request request{.command = packet->command, .param = readClientMessage(*packet)};
      if (m_server.m_log.isOn())
        m_server.m_log.write("client", commandName(request.command), toJson(request.param));
      request.fault = m_server.m_faults.next(commandName(request.command));
      if (request.fault.kind == Fault::Delay || !m_requests.empty()) {
        answerLater(std::move(request));
      } else {
        answer(request);
      }
    }
    listen();
  }

  // Delayed requests still count after the client has closed the connection.
  void endAfterRequests() {
    m_endsAfterRequests = true;
    if (m_requests.empty()) end();
  }

  void answerLater(Request request) {
    const double seconds = request.fault.kind == Fault::Delay ? request.fault.seconds : 0;
    request.due = m_server.now() + static_cast<Millis>(seconds * 1000);
    if (!m_requests.empty()) request.due = std::max(request.due, m_requests.back().due);
    m_requests.push_back(std::move(request));
    m_server.runDueSteps();
  }

  void answerDelayed() {
    if (m_hasEnded || m_requests.empty() || m_requests.front().due > m_server.now()) return;
    const Request request = std::move(m_requests.front());
    m_requests.pop_front();
    // Ignores a delayed login: it would close another connection on which the player may be back.
    if (m_endsAfterRequests && request.command == HALL_CLIENT_COMMAND_LOGIN) return end();
    answer(request);
    if (m_endsAfterRequests && m_requests.empty()) return end();
    m_server.runDueSteps();
  }

  void answer(const Request& request) {
    if (request.fault.kind == Fault::Drop) return end();
    if (request.fault.kind == Fault::Silence) return;
    m_server.runDueSteps();
    m_fault = request.fault;
    if (m_fault.kind == Fault::Refuse)
      m_server.m_lobby.refuse(*this, request.command);
    else
      m_server.m_lobby.handleMessage(*this, request.command, request.param);
    m_fault = {};
    m_server.runDueSteps();
  }

  // If client and server both send this command, a fault concerns only the client's message.
  Fault faultOf(int command) const {
    return isClientCommand(command) ? Fault{} : m_server.m_faults.nextForServerMessage(commandName(command));
  }

  void write() {
    if (m_isWriting || !m_socket.is_open()) return;
    asio::error_code error;
    m_unsent.erase(0, m_socket.write_some(asio::buffer(m_unsent), error));
    const bool isDone = m_isClosing && m_unsent.empty() && m_delayedPackets.empty();
    if ((error && error != asio::error::would_block) || isDone) return closeSocket();
    if (m_unsent.empty()) return;
    m_isWriting = true;
    m_socket.async_wait(tcp::socket::wait_write, [self = shared_from_this()](asio::error_code) {
      self->m_isWriting = false;
      self->write();
    });
  }

  void logAnswer(const std::string& bytes) {
    if (!m_server.m_log.isOn()) return;
    Packet packet = readPacket(bytes);
    m_server.m_log.write("server", commandName(packet.command), serverPacketToJson(packet));
  }

  // end() is called later, since a table may be calling this.
  void closeSocket() {
    if (!m_socket.is_open()) return;
    asio::error_code ignored;  // the other end may be gone
    m_socket.close(ignored);
    asio::post(m_server.m_io, [self = shared_from_this()] { self->end(); });
  }

  GameServer& m_server;
  tcp::socket m_socket;
  PacketStream m_stream;
  std::deque<Request> m_requests;  // delayed ones, and those behind them
  std::deque<DelayedPacket> m_delayedPackets;
  std::string m_unsent;
  bool m_isListening = false, m_endsAfterRequests = false, m_isWriting = false, m_isClosing = false,
       m_hasEnded = false;
  Fault m_fault;  // of the command that is being answered
};

GameServer::GameServer(asio::io_context& io, int port, Accounts& accounts, Faults& faults, Log& log,
                       const Lobby::Options& options, bool isStepped)
    : m_io(io),
      m_acceptor(acceptorOn(io, port)),
      m_retryTimer(io),
      m_stepTimer(io),
      m_accounts(accounts),
      m_faults(faults),
      m_log(log),
      m_lobby(accounts, this->port(), options),
      m_isStepped(isStepped) {
  accept();
}

Millis GameServer::now() const {
  using namespace std::chrono;
  if (m_isStepped) return static_cast<Millis>(m_steppedTime);
  return duration_cast<milliseconds>(steady_clock::now() - m_start).count();
}

void GameServer::runDueSteps() {
  const Millis time = now();
  m_lobby.advanceTo(time);
  m_accounts.save();
  Millis next = m_lobby.nextStepAt();
  for (const auto& connection : m_connections) {
    if (connection->heldUntil() <= time) connection->release(time);
    next = std::min(next, connection->heldUntil());
  }
  m_nextStepAt = next;
  if (m_isStepped || next == kNever) return;
  m_stepTimer.expires_at(m_start + std::chrono::milliseconds(next));
  m_stepTimer.async_wait([this](asio::error_code error) {
    if (!error) runDueSteps();
  });
}

bool GameServer::pass(double ms) {
  m_steppedTime += ms;
  return now() >= m_nextStepAt;
}

void GameServer::disconnect(int mid) {
  for (const auto& connection : connections())
    if (connection->mid == mid) connection->end();
}

void GameServer::accept() {
  m_acceptor.async_accept([this](asio::error_code error, tcp::socket socket) {
    if (error == asio::error::operation_aborted) return;
    if (error) return retryAccept();
    socket.set_option(tcp::no_delay(true), error);
    socket.non_blocking(true, error);
    if (!error) m_connections.emplace_back(std::make_shared<Connection>(*this, std::move(socket)))->listen();
    accept();
  });
}

// Tries again after an error, which mostly means that there are too many connections.
void GameServer::retryAccept() {
  m_retryTimer.expires_after(std::chrono::milliseconds(100));
  m_retryTimer.async_wait([this](asio::error_code error) {
    if (!error) accept();
  });
}
