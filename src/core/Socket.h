#pragma once

#include <string>
#include <string_view>

#include "core/Anim.h"
#include "engine/Object.h"
#include "engine/TcpLink.h"

inline constexpr const char* kSocketHall = "hall";
inline constexpr const char* kSocketRoom = "room";

enum SocketEvent {
  kSocketConnected = 1,
  kSocketReconnecting,   // another try follows
  kSocketConnectivity,   // a connection that was lost is usable again
  kSocketConnectFailed,  // not connected, or closed by the other side, and no try is left
  kSocketRecvPacket,
  kSocketUserClose
};

// A connection to the game server, at most one per type. Its functions never call the event handler.
class Socket {
 public:
  Socket(const std::string& type, TcpLink::PacketLengthCallback framing);
  ~Socket();
  Socket(const Socket&) = delete;
  Socket& operator=(const Socket&) = delete;

  // The packet is empty for all events but kSocketRecvPacket.
  void setEvent(const Object* owner, std::function<void(SocketEvent, std::string_view packet)> func) {
    m_event = {owner, std::move(func)};
  }
  // How often a failed connection is tried again, and after how many milliseconds. By default never.
  void setReconnectParam(int times, double interval) {
    m_reconnectTimes = times, m_reconnectInterval = interval;
  }
  void open(const std::string& ip, int port);
  // close() still sends waiting packets. Only kInBackground reports the close, as kSocketUserClose.
  enum Closing { kImmediately = -1, kInBackground = 0 };
  void close(Closing mode = kImmediately);
  void send(std::string_view packet) { m_link.send(packet); }

 private:
  void handleEvent(TcpLink::Event event, std::string_view packet);
  void report(SocketEvent event) { m_event.call(event, std::string_view()); }

  std::string m_socketType;
  Handler<void(SocketEvent, std::string_view)> m_event;
  TcpLink m_link;

  std::string m_ip;
  int m_port = 0;
  int m_reconnectTimes = 0, m_tries = 0;
  double m_reconnectInterval = 0;
  bool m_wasConnected = false;
  TimerAnim m_timer;  // waits for the next try, or to report kSocketUserClose
};
