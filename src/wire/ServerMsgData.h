#pragma once
#include <variant>

#include "wire/ServerMessages.h"

// Include this only in code that must know every record (the reader, logs, tests): it compiles slowly.

// The fields of a server's command; std::monostate for a command without fields.
using ServerMsgData = std::variant<std::monostate
#define SERVER_MESSAGE(name, ...) __VA_OPT__(, server::__VA_ARGS__)
#include "wire/commands.inc"
                                   >;

ServerMsgData readServerMsgData(const Packet& packet);
