#pragma once

#include <string>

#include "net/HeartBeat.h"
#include "net/SocketSender.h"
#include "wire/ServerMessages.h"

// The one connection to the game server, which lobby and tables share. After openSocket it logs in to the
// lobby and sends heartbeats.
//
// Only a connection that is lost at an online table is reopened automatically. s_serverState then reports
// kSocketReconnecting once, and kSocketConnectFailed if there is no LoginSuccess within kReconnectTimeout.
// Reconnecting ends when the player leaves the table or the server refuses him.
class SocketManager : public Object, public Single<SocketManager> {
 public:
  // Dispatched for each message of the server. An unknown message has no ServerMsg::command.
  inline static const auto s_serverMsg = EventDispatcher::getUserEvent<ServerMsg>();
  // Dispatched when the state of the connection changes. After a disconnection, isOpen() is already false.
  inline static const auto s_serverState = EventDispatcher::getUserEvent<SocketEvent>();

  static constexpr int kReconnectTimeout = 15000, kReconnectPause = 1000;  // milliseconds

  SocketManager();

  // Ignored while the connection is open or opening.
  void openSocket(const std::string& ip, int port);
  // Closes an open connection after sending what is pending, or ends the tries to reconnect. A first attempt
  // to connect is not stopped.
  void syncClose(bool needDispatch = true);
  // Called when a message from the server is missing. Treats an open connection as lost.
  void treatAsLost() {
    if (m_isRoomSocketOpen) onLost();
  }
  bool isOpen() const { return m_isRoomSocketOpen; }
  // The connection is closed if the login is refused, or not answered within this time.
  static constexpr double kLoginTimeout = 15000;  // milliseconds
  bool isLoggedIn() const { return m_isRoomSocketOpen && !m_loginTimeout; }

  // Sends a message, or a command without fields, to the server or to the single-player rules. Without a
  // connection it is lost: check isOpen() first if that matters.
  template <class MessageOrCommand>
  void sendPack(const MessageOrCommand& what) {
    if (canSend()) m_sender.send(what);
  }

 private:
  bool canSend() const;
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
  bool m_isRefused = false;
  TimerAnim m_loginTimeout, m_tryAgain, m_giveUp;
};
