#include "wire/ClientMessages.h"

#include "wire/RecordReader.h"

#define CLIENT_MESSAGE(name, ...) __VA_OPT__(static_assert(client::__VA_ARGS__::command == name);)
#include "wire/commands.inc"

ClientCmdParam readClientMessage(const Packet& packet) {
  return RecordReader<ClientCmdParam>::read(packet);
}
