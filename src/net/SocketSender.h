#pragma once

#include "core/EventDispatcher.h"
#include "core/Socket.h"
#include "wire/ClientMessages.h"

// In single-player, what would go to the game server goes out here, to the rules that stand in for it.
inline const auto RoomSocketClient = EventDispatcher::getUserEvent<int, ClientCmdParam>();

// Writes the client's messages onto the connection.
class SocketSender : public Single<SocketSender> {
 public:
  explicit SocketSender(Socket& socket) : m_socket(socket) {}

  // Does not ask whether there is a connection; without one the message is lost. SocketManager::sendPack
  // asks.
  void send(int cmdWithoutFields) { sendPacket(cmdWithoutFields, emptyPacket(cmdWithoutFields)); }
  template <GameMessage Message>
  void send(const Message& message) {
    sendPacket(Message::command, packetOf(message));
  }

 private:
  void sendPacket(int cmd, const std::optional<std::string>& packet);

  Socket& m_socket;
};
