#pragma once
#include <memory>

#include "wire/FriendMessages.h"
#include "wire/LobbyMessages.h"
#include "wire/Packet.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

// One message of a server, of whatever kind. Copies share the record.
class ServerMsg {
 public:
  ServerMsg() = default;
  explicit ServerMsg(int commandWithoutFields) : command(commandWithoutFields) {}
  template <GameMessage Message>
  ServerMsg(Message message)
      : command(Message::command), m_record(std::make_shared<const Message>(std::move(message))) {}

  // None when the message is of another kind.
  template <GameMessage Message>
  const Message* as() const {
    if (command != Message::command) return nullptr;
    if constexpr (std::is_empty_v<Message>) {
      static constexpr Message nothing{};
      return &nothing;
    }
    return static_cast<const Message*>(m_record.get());
  }

  std::optional<int> command;  // absent when the client does not know it

 private:
  std::shared_ptr<const void> m_record;
};

// Hands the message to the first of the functions that takes its kind. False when none does.
//
//   route(msg, this, &RoomController::joinGameSuccess, &RoomController::userReady);
template <class Listener, class... Owners, class... Messages>
bool route(const ServerMsg& msg, Listener* listener, void (Owners::*... takers)(const Messages&)) {
  return ((msg.as<Messages>() && ((listener->*takers)(*msg.as<Messages>()), true)) || ...);
}

ServerMsg readServerMessage(const Packet& packet);
