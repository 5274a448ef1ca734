#include "net/SocketManager.h"

#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "engine/Log.h"
#include "net/SocketReceiver.h"

SocketManager::SocketManager()
    : m_socket(kSocketHall, packetLength),
      m_sender(m_socket),
      m_heartBeat(m_socket, HALL_CLIENT_COMMAND_SYNC) {
  m_socket.setEvent(this,
                    [this](SocketEvent event, std::string_view packet) { onSocketEvent(event, packet); });
  m_heartBeat.setTimeOutCallBackFunc(this, [this] { onHeartBeatTimeOut(); });
}

void SocketManager::openSocket(const std::string& ip, int port) {
  if (m_isRoomSocketOpening || m_isRoomSocketOpen) return;
  const bool isSet = m_settings.gamePort > 0;
  const std::string& host = isSet ? m_settings.gameIp : ip;
  const int number = isSet ? m_settings.gamePort : port;
  m_isRoomSocketOpening = true;
  FwLog("openSocket " + host + ":" + std::to_string(number));
  m_socket.open(host, number);
}

void SocketManager::syncClose(bool needDispatch) {
  if (!m_isRoomSocketOpen) return;
  onEnded();
  m_socket.close();
  if (needDispatch) dispatch(kSocketUserClose);
}

void SocketManager::sendPack(int cmd, const ClientCmdParam& param) {
  if (GameConstant::getInstance().isSingleGame || m_isRoomSocketOpen) m_sender.send(cmd, param);
}

void SocketManager::onSocketEvent(SocketEvent event, std::string_view packet) {
  if (event == kSocketConnected) return onConnected();
  if (event == kSocketRecvPacket) return onSocketServerPacket(packet);
  onEnded();
  dispatch(event);
}

void SocketManager::onConnected() {
  const GameConstant& constants = GameConstant::getInstance();
  // Single-player has begun meanwhile, and its rules would get the login. Nobody waits for this connection
  // now.
  if (constants.isSingleGame) {
    onEnded();
    return m_socket.close();
  }
  dispatch(kSocketConnected);
  m_isRoomSocketOpening = false;
  m_isRoomSocketOpen = true;
  m_heartBeat.run();
  const Player& player = myself();
  sendPack(client::Login{
      .uid = player.mid, .api = constants.api(), .ver = constants.Version, .userName = player.nickName});
}

void SocketManager::onEnded() {
  m_isRoomSocketOpening = m_isRoomSocketOpen = false;
  m_heartBeat.stop();
}

void SocketManager::onSocketServerPacket(std::string_view packet) {
  m_heartBeat.clearTimeOut();
  EventDispatcher::getInstance().dispatch(s_serverMsg, SocketReceiver::formatMsgData(packet));
}

void SocketManager::onHeartBeatTimeOut() {
  syncClose(false);
  dispatch(kSocketConnectFailed);
}
