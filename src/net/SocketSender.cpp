#include "net/SocketSender.h"

#include "data/GameConstant.h"
#include "engine/Log.h"
#include "net/LoggedFields.h"

namespace {
// Messages whose fields are written to the log.
bool isPrintedWhenSent(int command) {
  return command == CLIENT_COMMAND_GET_NEW_MONEY || command == CLIENT_COMMAND_VIP_KICK_PLAYER ||
         command == FRIEND_CMD_FORWARD;
}
}  // namespace

void SocketSender::sendPacket(int cmd, const std::optional<std::string>& packet) {
  const std::string number = commandNumber(cmd);
  if (!packet) return FwLog("发送数据包失败，数据包太长...................  " + number);
  const auto param = [&] { return readClientMessage(readPacket(*packet)); };
  if (shared().isSingleGame)
    return void(EventDispatcher::getInstance().dispatch(RoomSocketClient, cmd, param()));
  if (!isClientCommand(cmd)) return FwLog("发送数据包失败，未定义命令...................  " + number);
  FwLog("发送数据包...................  " + number);
  m_socket.send(*packet);
  if (isPrintedWhenSent(cmd)) logFields("打印:发送socket的参数", toJson(param()));
}
