#pragma once
#include <variant>

#include "wire/ServerMessages.h"

// Only for code that must know every record: the reader, logs and tests. It is slow to compile.

// The fields of a server's command; std::monostate for a command without fields.
using ServerMsgData = std::variant<std::monostate
#define SERVER_SAYS(name, ...) __VA_OPT__(, server::__VA_ARGS__)
#include "wire/commands.inc"
                                   >;

ServerMsgData readServerRecord(const Packet& packet);
