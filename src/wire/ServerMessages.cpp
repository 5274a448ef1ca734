#include "wire/ServerMessages.h"

#include "wire/RecordReader.h"
#include "wire/ServerMsgData.h"
#include "wire/Shown.h"

namespace {

bool hasNoFields(int command) {
  switch (command) {
    case HALL_SERVER_COMMAND_SYNC:
    case HALL_SERVER_COMMAND_KICK_OUT:
    case HALL_SERVER_RESPOND_ROOM_USER:
    case HALL_SERVER_RESPOND_JOIN_GAME:
    case HALL_SERVER_COMMAND_LIST_PRIVATE_ROOM:
    case HALL_SERVER_COMMAND_JOIN_FAILED:
    case HALL_SERVER_RESPOND_ENTER_PRIVATE_ROOM2:
    case SERVER_COMMAND_INVALID_OPERATION:
    case SERVER_COMMAND_CHAT_HISTORY:
    case SERVER_BROADCAST_SYSMSG:
    case SERVER_BROADCAST_PAUSESERVER:
    case SERVER_BROADCAST_STOP_GAME:
    case SERVER_DETECT_CONN:
    case SERVER_CMD_CONNECT_GAMESERVER_SUCCESS:
    case SERVER_CMD_CONNECT_GAMESERVER_FAILED:
    case SERVER_COMMAND_LOGOUT_SUCCESS:
    case SERVER_COMMAND_KICK_OUT:
    case SERVER_NOT_ENOUGH_MONEY:
    case SERVER_COMMAND_LOGIN_MATCH_SUCCESS:
    case SERVER_COMMAND_LOGOUT_MATCH_SUCCESS:
    case SERVER_COMMAND_MATCH_READY_START:
    case SERVER_BROADCAST_TABLE_USER_INFO:
    case SERVER_BROADCAST_MATCH_USER_INFO:
    case SERVER_BROADCAST_MATCH_RANK:
    case SERVER_BROADCAST_CUR_QUAN:
    case SERVER_BROADCAST_PLAYING_INFO:
    case SERVER_BROADCAST_TAOTAI_PLAYER:
    case SERVER_BROADCAST_MATCH_OVER:
    case SERVER_COMMAND_USER_RANK:
      return true;
    default:
      return false;
  }
}

bool isOfOlderSettlement(int command) {
  return command == SERVER_BROADCAST_HU_TO_TABLE || command == SERVER_BROADCAST_STOP_ROUND;
}

}  // namespace

ServerMsgData readServerRecord(const Packet& packet) {
  return isOfOlderSettlement(packet.command) ? ServerMsgData() : RecordReader<ServerMsgData>::read(packet);
}

ServerMsg readServerMessage(const Packet& packet) {
  if (hasNoFields(packet.command)) return ServerMsg(packet.command);
  return std::visit(
      []<class Record>(Record&& record) {
        if constexpr (GameMessage<Record>)
          return ServerMsg(std::move(record));
        else
          return ServerMsg();
      },
      readServerRecord(packet));
}

ShownMessage shownServerPacket(const Packet& packet) {
  return shown(readServerRecord(packet));
}
