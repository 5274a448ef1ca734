#pragma once

#include <string>

#include "net/HeartBeat.h"
#include "net/ServerSettings.h"
#include "net/SocketSender.h"
#include "wire/ServerMessages.h"

// The one connection to the game server, which lobby and tables share. It opens when somebody asks for it and
// never by itself; once open it logs in to the lobby and keeps itself alive.
class SocketManager : public Object, public Single<SocketManager> {
 public:
  // Each message of the server. One that the client does not know comes without command and record.
  inline static const auto s_serverMsg = EventDispatcher::getUserEvent<ServerMsg>();
  // What happens to the connection. Once it has ended it counts as closed before anybody hears of it.
  inline static const auto s_serverState = EventDispatcher::getUserEvent<SocketEvent>();

  SocketManager();

  // Ignored while the connection is open or opening. A game server that the settings name goes first.
  void openSocket(const std::string& ip, int port);
  // Ends an open connection, after what was sent. An attempt to connect goes on.
  void syncClose(bool needDispatch = true);
  bool isOpen() const { return m_isRoomSocketOpen; }

  // Says something if there is a connection, or single-player. Callers that must not lose it ask isOpen.
  void sendPack(int cmd, const ClientCmdParam& param = {});
  template <GameMessage Message>
  void sendPack(const Message& message) {
    sendPack(Message::command, message);
  }

 private:
  void onSocketEvent(SocketEvent event, std::string_view packet);
  void onConnected();
  void onEnded();
  void onSocketServerPacket(std::string_view packet);
  void onHeartBeatTimeOut();
  void dispatch(SocketEvent event) { EventDispatcher::getInstance().dispatch(s_serverState, event); }

  ServerSettings m_settings = ServerSettings::load();
  Socket m_socket;
  SocketSender m_sender;
  HeartBeat m_heartBeat;
  bool m_isRoomSocketOpening = false;
  bool m_isRoomSocketOpen = false;
};
