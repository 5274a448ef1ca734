#include "core/Socket.h"

#include <set>
#include <utility>

#include "engine/Log.h"

namespace {
std::set<std::string>& taken() {
  static std::set<std::string> types;
  return types;
}
}  // namespace

Socket::Socket(const std::string& type, TcpLink::PacketLengthCallback framing)
    : m_socketType(type), m_link(std::move(framing), [this](TcpLink::Event event, std::string_view packet) {
        handleEvent(event, packet);
      }) {
  if (type != kSocketHall && type != kSocketRoom) throw GameError("Wrong socket type");
  if (!taken().insert(type).second) throw GameError("Already have a " + type + " socket");
}

Socket::~Socket() {
  taken().erase(m_socketType);
}

void Socket::open(const std::string& ip, int port) {
  m_ip = ip, m_port = port;
  m_tries = 0, m_wasConnected = false;
  m_timer.reset();
  m_link.open(ip, port);
}

void Socket::close(Closing mode) {
  m_link.close();
  m_timer.reset();
  if (mode == kInBackground) m_timer = callAfter(0, nullptr, [this] { report(kSocketUserClose); });
}

void Socket::handleEvent(TcpLink::Event event, std::string_view packet) {
  switch (event) {
    case TcpLink::Event::Packet:
      return m_event.call(kSocketRecvPacket, packet);
    case TcpLink::Event::Connected:
      m_tries = 0;
      return report(std::exchange(m_wasConnected, true) ? kSocketConnectivity : kSocketConnected);
    case TcpLink::Event::ConnectFailed:
      if (m_tries++ >= m_reconnectTimes) return report(kSocketConnectFailed);
      m_timer = callAfter(m_reconnectInterval, nullptr, [this] { m_link.open(m_ip, m_port); });
      return report(kSocketReconnecting);
  }
}
