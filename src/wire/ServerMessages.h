#pragma once
#include <memory>

#include "wire/FriendMessages.h"
#include "wire/LobbyMessages.h"
#include "wire/Packet.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

// A server's message of any kind: its command, and a record with its fields. Copies share the record.
class ServerMsg {
 public:
  ServerMsg() = default;
  explicit ServerMsg(int commandWithoutFields) : command(commandWithoutFields) {}
  template <GameMessage Message>
  ServerMsg(Message message)
      : command(Message::command), m_record(std::make_shared<const Message>(std::move(message))) {}

  // Returns the record, or nullptr when the message is of another kind.
  template <GameMessage Message>
  const Message* as() const {
    if (command != Message::command) return nullptr;
    if constexpr (std::is_empty_v<Message>) {
      static constexpr Message nothing{};
      return &nothing;
    }
    return static_cast<const Message*>(m_record.get());
  }

  std::optional<int> command;  // nullopt when the client does not know it

 private:
  std::shared_ptr<const void> m_record;
};

// Calls the first of the functions that handles this kind of message. Returns false if there is none.
//
//   route(msg, this, &RoomController::joinGameSuccess, &RoomController::userReady);
template <class Listener, class... Owners, class... Messages>
bool route(const ServerMsg& msg, Listener* listener, void (Owners::*... handlers)(const Messages&)) {
  return ((msg.as<Messages>() && ((listener->*handlers)(*msg.as<Messages>()), true)) || ...);
}

ServerMsg readServerMessage(const Packet& packet);
