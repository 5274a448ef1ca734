#include "net/SocketReceiver.h"

#include "data/HostCalls.h"
#include "engine/Log.h"
#include "wire/Shown.h"

namespace {
// Messages whose fields are worth a look in the log.
bool isPrinted(int command) {
  switch (command) {
    case HALL_CLIENT_GET_ROOM_LEVER_NUM:
    case HALL_SERVER_COMMAND_LOGIN_ERR:
    case SERVER_COMMAND_LOGIN_ERR:
    case SERVER_COMMAND_TELL_LEVEL_AND_NAME:
    case SERVER_COMMAND_GRAB_CARD:
    case SERVER_BROADCAST_OUT_CARD:
    case SERVER_COMMAND_VIP_KICK_PLAYER:
    case SERVER_COMMAND_GET_NEW_MONEY:
    case SERVER_COMMAND_FCM_NOTIFY:
    case FRIEND_CMD_FORWARD:
      return true;
    default:
      return false;
  }
}

void print(const ServerMsgData& record) {
  FwLog("收到参数打印");
  const auto fields = shown(record);
  for (const auto& [name, value] : fields.items()) FwLog(name + " " + value.dump());
}

bool isInHand(int command) {
  return command == SERVER_BROADCAST_READY_START || command == SERVER_COMMAND_RECONNECT_SUCCESS ||
         command == SERVER_COMMAND_RECONNECT_SUCCESS_SC_XLCH;
}
}  // namespace

ServerMsg SocketReceiver::formatMsgData(std::string_view bytes) {
  const Packet packet = readPacket(bytes);
  const std::string number = commandNumber(packet.command);
  ServerMsg message = readServerMessage(packet);
  if (!message.command) {
    FwLog("接收到了未定义的数据包............." + number);
    return message;
  }
  FwLog("接收到了数据包...................  " + number);
  if (isInHand(packet.command)) HostCall::gameStart();
  if (isPrinted(packet.command)) print(message.record);
  return message;
}
