#pragma once

#include <string>
#include <string_view>

#include "engine/Object.h"
#include "engine/TcpLink.h"

inline constexpr const char* kSocketHall = "hall";
inline constexpr const char* kSocketRoom = "room";

enum SocketEvent {
  kSocketConnected = 1,
  kSocketReconnecting,
  kSocketConnectivity,
  kSocketConnectFailed,  // also when the other side closes
  kSocketRecvPacket,
  kSocketUserClose
};

// The game's connection of one kind; there is at most one of each. Events come between frames.
class Socket {
 public:
  Socket(const std::string& type, TcpLink::Framing framing);
  ~Socket();
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;

  // The packet is empty for all events but kSocketRecvPacket.
  void setEvent(const Object* owner, std::function<void(SocketEvent, std::string_view packet)> func) {
    m_event = {owner, std::move(func)};
  }
  void open(const std::string& ip, int port) { m_link.open(ip, port); }
  void close() { m_link.close(); }  // what was sent before still goes out
  void send(std::string_view packet) { m_link.send(packet); }

 private:
  std::string m_socketType;
  Handler<void(SocketEvent, std::string_view)> m_event;
  TcpLink m_link;
};
