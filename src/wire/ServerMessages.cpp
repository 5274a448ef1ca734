#include "wire/ServerMessages.h"

#include "wire/MessageJson.h"
#include "wire/RecordReader.h"
#include "wire/ServerMsgData.h"

namespace {

#define SERVER_MESSAGE(name, ...) __VA_OPT__(static_assert(server::__VA_ARGS__::command == name);)
#include "wire/commands.inc"

// Only the local rules send these messages; from a server they count as unknown.
bool isOfLocalSettlement(int command) {
  return command == SERVER_BROADCAST_HU_TO_TABLE || command == SERVER_BROADCAST_STOP_ROUND ||
         command == SERVER_BROADCAST_STOP_ROUND_SC_XLCH2;
}

}  // namespace

ServerMsgData readServerMsgData(const Packet& packet) {
  return RecordReader<ServerMsgData>::read(packet);
}

ServerMsg readServerMessage(const Packet& packet) {
  if (!isServerCommand(packet.command) || isOfLocalSettlement(packet.command)) return {};
  return std::visit(
      [&]<class Record>(Record&& record) {
        if constexpr (GameMessage<Record>)
          return ServerMsg(std::move(record));
        else
          return ServerMsg(packet.command);
      },
      readServerMsgData(packet));
}

MessageJson serverPacketToJson(const Packet& packet) {
  return toJson(readServerMsgData(packet));
}
