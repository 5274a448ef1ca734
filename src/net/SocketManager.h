#pragma once

#include <string>

#include "net/HeartBeat.h"
#include "net/SocketSender.h"
#include "wire/ServerMessages.h"

// The one connection to the game server, which lobby and tables share. It opens when somebody asks for it;
// once open it logs in to the lobby and keeps itself alive.
//
// Only a line that is lost at an online table comes back by itself: kSocketReconnecting is told once, then
// either the lobby's LoginSuccess or, when kReconnectTime is over, kSocketConnectFailed. Leaving the table
// ends the tries. A server that has sent the player away is not tried again.
class SocketManager : public Object, public Single<SocketManager> {
 public:
  // Each message of the server. One that the client does not know comes without command and record.
  inline static const auto s_serverMsg = EventDispatcher::getUserEvent<ServerMsg>();
  // What happens to the connection. Once it has ended it counts as closed before anybody hears of it.
  inline static const auto s_serverState = EventDispatcher::getUserEvent<SocketEvent>();

  static constexpr int kReconnectTime = 15000, kReconnectPause = 1000;  // milliseconds

  SocketManager();

  // Ignored while the connection is open or opening.
  void openSocket(const std::string& ip, int port);
  // Ends an open connection, after what was sent, or the tries to get one back. A first attempt to connect
  // goes on.
  void syncClose(bool needDispatch = true);
  // An open line that has lost messages cannot be trusted with the next ones: it counts as lost.
  void distrust() {
    if (m_isRoomSocketOpen) onLost();
  }
  bool isOpen() const { return m_isRoomSocketOpen; }
  // A line whose login is refused, or not taken in this time, is closed.
  static constexpr double kLoginPatience = 15000;  // milliseconds
  bool isLoggedIn() const { return m_isRoomSocketOpen && !m_loginPatience; }

  // Says a message, or a command without fields, if there is a connection or single-player. Callers that must
  // not lose it ask isOpen.
  template <class MessageOrCommand>
  void sendPack(const MessageOrCommand& what) {
    if (isHeard()) m_sender.send(what);
  }

 private:
  bool isHeard() const;
  void onSocketEvent(SocketEvent event, std::string_view packet);
  void onConnected();
  void onSocketServerPacket(std::string_view packet);
  void onLost();
  void close();
  void dispatch(SocketEvent event) { EventDispatcher::getInstance().dispatch(s_serverState, event); }

  bool isWorthReconnecting() const;
  bool isReconnecting() const { return m_giveUp != nullptr; }
  void startReconnecting();
  void stopReconnecting();
  void giveUp();

  Socket m_socket;
  SocketSender m_sender;
  HeartBeat m_heartBeat;
  std::string m_ip;
  int m_port = 0;
  bool m_isRoomSocketOpening = false;
  bool m_isRoomSocketOpen = false;
  bool m_isSentAway = false;
  TimerAnim m_loginPatience, m_tryAgain, m_giveUp;
};
