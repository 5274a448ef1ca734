#pragma once

#include "core/EventDispatcher.h"
#include "core/Socket.h"
#include "wire/ClientMessages.h"

// Dispatched in single-player instead of sending a message to the game server. The local rules answer it.
inline const auto RoomSocketClient = EventDispatcher::getUserEvent<int, ClientCmdParam>();

// Writes the client's messages onto the connection.
class SocketSender : public Single<SocketSender> {
 public:
  explicit SocketSender(Socket& socket) : m_socket(socket) {}

  // Does not check for a connection; without one the message is lost. SocketManager::sendPack checks.
  void send(int cmdWithoutFields) { sendPacket(cmdWithoutFields, emptyPacket(cmdWithoutFields)); }
  template <GameMessage Message>
  void send(const Message& message) {
    sendPacket(Message::command, packetOf(message));
  }

 private:
  void sendPacket(int cmd, const std::optional<std::string>& packet);

  Socket& m_socket;
};
