#include "wire/ClientMessages.h"

#include "wire/RecordReader.h"

ClientCmdParam readClientMessage(const Packet& packet) {
  return RecordReader<ClientCmdParam>::read(packet);
}

std::optional<std::string> packetOf(int command, const ClientCmdParam& param) {
  return std::visit(
      [command](const auto& message) -> std::optional<std::string> {
        if constexpr (std::is_same_v<decltype(message), const std::monostate&>)
          return emptyPacket(command);
        else
          return packetOf(message);
      },
      param);
}

bool isClientCommand(int command) {
  switch (command) {
    // Without fields
    case HALL_CLIENT_COMMAND_SYNC:
    case HALL_CLIENT_COMMAND_LOGOUT:
    case HALL_CLIENT_COMMAND_CHAT:
    case HALL_CLIENT_BROADCAST_ALL_USERS:
    case HALL_CLIENT_BROADCAST_FRIENDS:
    case HALL_CLIENT_COMMAND_LEAVE_ROOM:
    case HALL_CLIENT_COMMAND_SET_STATUS:
    case HALL_CLIENT_COMMAND_GET_ROOM_USER:
    case HALL_CLIENT_COMMAND_CREATE_ROOM:
    case HALL_CLIENT_COMMAND_LIST_PRIVATE_ROOM:
    case HALL_CLIENT_BROADCAST_ALL_USERS_SWITCH:
    case HALL_CLIENT_COMMAND_CREATE_ROOM2:
    case HALL_CLIENT_COMMAND_ENTER_PRIVATE_ROOM2:
    case HALL_CLIENT_COMMAND_GET_NEW_ROOM:
    case HALL_CLIENT_CMD_CLIENT_SEND_TASK:
    case HALL_SERVER_CMD_RES_ROOM_USER:
    case HALL_CLIENT_REQUIRE_VIPNUM:
    case HALL_CLIENT_REQUIRE_REWARD:
    case HALL_CLIENT_INTIMEGAME_STATUS:
    case HALL_CLIENT_QUERY_ROOM_IP:
    case CLIENT_COMMAND_LOGOUT:
    case CLIENT_COMMAND_READY:
    case CLIENT_COMMAND_HINT:
    case CLIENT_COMMAND_REQUEST_TIME_PLAYING:
    case CLIENT_COMMAND_USER_CHOOSE_BLOCK:
    case CLIENT_COMMAND_LOGIN_MATCH:
    case CLIENT_COMMAND_USER_LOGOUT_MATCH:
    case CLIENT_CORESERVER_TASK:
    case CLIENT_CMD_CONNECT_GAMESERVER:
    case CLIENT_COMMAND_TELL_ID_KEY:
    case CLIENT_COMMAND_UPDATE_MONEY:
    case CMD_CLIENT_LIST_PRIVATE_ROOM3:
      return true;
    default:
      return RecordReader<ClientCmdParam>::hasRecord(command);
  }
}
