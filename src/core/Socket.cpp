#include "core/Socket.h"

#include <set>

#include "engine/Log.h"

namespace {
std::set<std::string>& taken() {
  static std::set<std::string> types;
  return types;
}

SocketEvent eventOf(TcpLink::Happened happened) {
  switch (happened) {
    case TcpLink::Happened::Connected:
      return kSocketConnected;
    case TcpLink::Happened::Packet:
      return kSocketRecvPacket;
    default:
      return kSocketConnectFailed;
  }
}
}  // namespace

Socket::Socket(const std::string& type, TcpLink::Framing framing)
    : m_socketType(type),
      m_link(std::move(framing), [this](TcpLink::Happened happened, std::string_view packet) {
        m_event.call(eventOf(happened), packet);
      }) {
  if (type != kSocketHall && type != kSocketRoom) throw GameError("Wrong socket type");
  if (!taken().insert(type).second) throw GameError("Already have a " + type + " socket");
}

Socket::~Socket() {
  taken().erase(m_socketType);
}
