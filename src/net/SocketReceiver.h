#pragma once

#include <string_view>

#include "wire/ServerMessages.h"

// Reads the game server's messages.
namespace SocketReceiver {

// Reads a packet. If it shows that a hand is under way, the host application is notified.
ServerMsg formatMsgData(std::string_view packet);

}  // namespace SocketReceiver
