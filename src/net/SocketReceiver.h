#pragma once

#include <string_view>

#include "wire/ServerMessages.h"

// Reads the game server's messages.
namespace SocketReceiver {

// Also tells the host application when a hand is under way.
ServerMsg formatMsgData(std::string_view packet);

}  // namespace SocketReceiver
