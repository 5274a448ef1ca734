#include "engine/TcpLink.h"

#include <asio.hpp>
#include <chrono>
#include <deque>
#include <vector>

#include "engine/Log.h"

namespace {
// Never deleted, since deleting it would wait for a running name lookup.
asio::io_context& context() {
  static asio::io_context& io = *new asio::io_context;
  return io;
}

using Places = asio::ip::tcp::resolver::results_type;
using Clock = std::chrono::steady_clock;
// With `awaitsReplies`, a frame waits up to kReplyTimeout after sending, but only kQuiet after a reply.
constexpr auto kReplyTimeout = std::chrono::milliseconds(500), kQuiet = std::chrono::milliseconds(10);
constexpr int kStepsAFrame = 100;  // a step handles one packet or one read
constexpr auto kConnectTimeout = std::chrono::seconds(10);
Clock::time_point replyDue, quietFrom;
bool sentSincePoll = false;
int connecting = 0;

void awaitReply() {
  replyDue = quietFrom = Clock::now() + kReplyTimeout;
}

void onReply() {
  quietFrom = std::min(replyDue, Clock::now() + kQuiet);
}

// How many more packets and reads this frame handles. The rest is put off until the next frame, so that a
// server that sends fast cannot block the game.
int stepsLeft = 0;
std::vector<std::function<void()>>& putOff() {
  static std::vector<std::function<void()>> work;
  return work;
}
}  // namespace

struct TcpLink::Impl {
  PacketLengthCallback framing;
  Listener listener;

  // Each open() makes a new one, so that nothing late from the old connection reaches the link.
  struct Connection : std::enable_shared_from_this<Connection> {
    explicit Connection(Impl& link) : link(&link) {}
    Impl* link;  // nullptr after the link has closed or failed
    asio::ip::tcp::socket socket{context()};
    asio::ip::tcp::resolver resolver{context()};
    asio::steady_timer timer{context()};
    std::array<char, 16384> chunk;
    std::string received;
    std::deque<std::string> waiting;
    bool open = false, opening = true, closing = false;

    ~Connection() { opened(); }

    void opened() {
      if (opening) --connecting;
      opening = false;
    }

    void fail() {
      opened();
      onReply();
      open = false;
      asio::error_code ignored;
      timer.cancel();
      resolver.cancel();
      socket.close(ignored);
      if (Impl* owner = std::exchange(link, nullptr)) {
        owner->connection.reset();
        const Listener listener = owner->listener;
        listener(Event::ConnectFailed, {});
      }
    }

    void start(const std::string& host, int port) {
      timer.expires_after(kConnectTimeout);
      timer.async_wait([self = shared_from_this()](asio::error_code error) {
        if (!error && self->opening) self->fail();
      });
      // A numeric address needs no lookup, which would start a thread.
      asio::error_code isName;
      const asio::ip::address address = asio::ip::make_address(host, isName);
      if (!isName) return connect(Places::create({address, uint16_t(port)}, host, ""));
      resolver.async_resolve(host, std::to_string(port),
                             [self = shared_from_this()](asio::error_code error, const Places& found) {
                               if (!self->opening || !self->link) return;
                               if (error) return self->fail();
                               self->connect(found);
                             });
    }

    void connect(const Places& places) {
      asio::async_connect(socket, places, [self = shared_from_this()](asio::error_code error, auto) {
        if (!self->opening || !self->link) return;
        if (error) return self->fail();
        self->opened();
        onReply();
        self->open = true;
        self->timer.cancel();
        self->socket.set_option(asio::ip::tcp::no_delay(true), error);
        self->read();
        const Listener listener = self->link->listener;
        listener(Event::Connected, {});
      });
    }

    void read() {
      socket.async_read_some(asio::buffer(chunk),
                             [self = shared_from_this()](asio::error_code error, size_t size) {
                               if (!self->link) return;
                               if (error) return self->fail();
                               self->received.append(self->chunk.data(), size);
                               --stepsLeft;
                               self->goOn();
                             });
    }

    void goOn() {
      handlePackets();
      if (!link) return;
      if (stepsLeft > 0) return read();
      putOff().push_back([self = shared_from_this()] { self->goOn(); });
    }

    void handlePackets() {
      size_t at = 0;
      while (link && stepsLeft > 0 && at < received.size()) {
        const std::string_view rest = std::string_view(received).substr(at);
        const long length = link->framing(rest);
        if (length < 0) {
          FwLog("the game server sends what is no packet");
          return fail();
        }
        if (length == 0 || size_t(length) > rest.size()) break;
        at += size_t(length);
        --stepsLeft;
        onReply();
        const Listener listener = link->listener;
        listener(Event::Packet, rest.substr(0, size_t(length)));
      }
      received.erase(0, at);
    }

    void write() {
      awaitReply();
      sentSincePoll = true;
      asio::async_write(socket, asio::buffer(waiting.front()),
                        [self = shared_from_this()](asio::error_code error, size_t) {
                          self->waiting.pop_front();
                          if (error && self->link) self->fail();
                          if (error) return;
                          if (!self->waiting.empty()) return self->write();
                          if (self->closing) self->shut();
                        });
    }

    void shut() {
      asio::error_code ignored;
      socket.shutdown(asio::ip::tcp::socket::shutdown_both, ignored);
      socket.close(ignored);
    }
  };
  std::shared_ptr<Connection> connection;

  void close() {
    if (!connection) return;
    const std::shared_ptr<Connection> old = std::move(connection);
    old->link = nullptr;
    old->opened();
    old->timer.cancel();
    old->resolver.cancel();
    old->closing = true;
    if (old->waiting.empty()) old->shut();
  }
};

TcpLink::TcpLink(PacketLengthCallback framing, Listener listener) : m_impl(std::make_unique<Impl>()) {
  m_impl->framing = std::move(framing);
  m_impl->listener = std::move(listener);
}

TcpLink::~TcpLink() {
  m_impl->close();
}

void TcpLink::open(const std::string& host, int port) {
  m_impl->close();
  ++connecting;
  awaitReply();
  m_impl->connection = std::make_shared<Impl::Connection>(*m_impl);
  m_impl->connection->start(host, port);
}

void TcpLink::close() {
  m_impl->close();
}

bool TcpLink::isOpen() const {
  return m_impl->connection && m_impl->connection->open;
}

void TcpLink::send(std::string_view packet) {
  if (!isOpen()) return FwLog("no connection to the game server: a message was dropped");
  auto& waiting = m_impl->connection->waiting;
  waiting.emplace_back(packet);
  if (waiting.size() == 1) m_impl->connection->write();
}

bool TcpLink::isAnyBusy() {
  return connecting > 0 || sentSincePoll;
}

void TcpLink::pollAll(bool awaitsReplies) {
  stepsLeft = kStepsAFrame;
  for (const auto& work : std::exchange(putOff(), {})) work();
  sentSincePoll = false;
  context().restart();
  context().poll();
  while (awaitsReplies && stepsLeft > 0 && !context().stopped() && Clock::now() < quietFrom)
    context().run_one_until(quietFrom);
}
