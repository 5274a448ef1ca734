#include "net/SocketReceiver.h"

#include <map>

#include "data/HostCalls.h"
#include "engine/Log.h"
#include "net/LoggedFields.h"

namespace {
// Messages whose fields are written to the log.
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

// Lines that are logged for some messages, before their fields.
const std::map<int, const char*> kRemarks = {
    {HALL_CLIENT_GET_ROOM_LEVER_NUM, "SocketReceiver.onHallServerHallNum"},
    {SERVER_BROADCAST_USER_READY, "收到广播broadcastReady"},
    {SERVER_COMMAND_LOGIN_ERR, "收到进房间错误的包。错误码.."},
    {SERVER_COMMAND_KICK_OUT, "【socket】玩家金币不足"},
    {SERVER_COMMAND_FCM_NOTIFY, "防沉迷消息返回----socket开始接收-->"},
    {SERVER_COMMAND_TASK_PUSH, "   任务完成推送！  "},
};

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
  if (const auto remark = kRemarks.find(packet.command); remark != kRemarks.end()) FwLog(remark->second);
  if (isInHand(packet.command)) HostCall::gameStart();
  if (isPrinted(packet.command)) logFields("收到参数打印", serverPacketToJson(packet));
  const auto* online = message.as<server::RoomLeverNum>();
  if (online && online->isNarrow) FwLog("获取大厅人数这里-1");
  if (packet.command == SERVER_COMMAND_FCM_NOTIFY) FwLog("防沉迷消息返回----socket接收完毕<--");
  return message;
}
