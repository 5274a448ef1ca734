#include "extension/GameSocket.h"

namespace {
// Calls `ask` for each member until it returns true. Uses a copy, since a call may change the chain.
template <class T, class Ask>
bool anyOf(std::vector<Ref<T>> chain, Ask ask) {
  return std::ranges::any_of(chain, [&](const Ref<T>& member) { return member && ask(*member); });
}
}  // namespace

// ---- The members of the chains

std::any SocketReader::readPacket(int cmd, Io& io) const {
  const auto read = m_severCmdFunMap.find(cmd);
  return read == m_severCmdFunMap.end() ? std::any() : read->second(io);
}

bool SocketWriter::writePacket(int cmd, Io& io, const std::any& info) const {
  const auto write = m_clientCmdFunMap.find(cmd);
  if (write == m_clientCmdFunMap.end()) return false;
  write->second(io, info);
  return true;
}

std::optional<std::any> SocketProcesser::onReceivePacket(int cmd, const std::any& info) const {
  const auto process = m_severCmdEventFuncMap.find(cmd);
  if (process == m_severCmdEventFuncMap.end()) return std::nullopt;
  return std::make_optional(process->second(info));
}

bool SocketProcesser::onCommonCmd(int cmd, const std::any& result) const {
  const auto handle = m_commonCmdHandlerFuncMap.find(cmd);
  if (handle == m_commonCmdHandlerFuncMap.end()) return false;
  handle->second(result);
  return true;
}

void SocketProcesser::setSocketManager(GameSocket& socket) {
  m_socket = &socket;
}

// ---- The connection

GameSocket::GameSocket(const std::string& socketType) : m_socket(std::in_place, socketType, packetLength) {
  m_socket->setEvent(this,
                     [this](SocketEvent event, std::string_view packet) { onSocketEvent(event, packet); });
}

void GameSocket::onClose() {
  stopHeartBeat();
  m_isSocketOpen = false;
  m_socket.reset();
}

void GameSocket::openSocket(const std::string& ip, int port) {
  if (!m_isSocketOpen) m_socket->open(ip, port);
}

void GameSocket::closeSocketSync() {
  stopHeartBeat();
  m_socket->close();
  m_isSocketOpen = false;
}

void GameSocket::closeSocketAsync() {
  stopHeartBeat();
  m_socket->close(Socket::kInBackground);
}

void GameSocket::onSocketEvent(SocketEvent event, std::string_view packet) {
  switch (event) {
    case kSocketConnected:
      return onSocketConnected();
    case kSocketReconnecting:
      stopHeartBeat();  // no answer could arrive
      return onSocketReconnecting();
    case kSocketConnectivity:
      m_isSocketOpen = true;  // onTimeout may have marked it as closed
      startHeartBeat();
      return onSocketConnectivity();
    case kSocketConnectFailed:
      stopHeartBeat();
      return onSocketConnectFailed();
    case kSocketRecvPacket:
      return receive(readPacket(packet));
    case kSocketUserClose:
      return onSocketClosed();
  }
}

// ---- The chains

void GameSocket::addSocketProcesser(SocketProcesser& processer, Scope scope) {
  add(m_processers[scope], processer);
  processer.setSocketManager(*this);
}

bool GameSocket::sendMsg(int cmd, const std::any& info) {
  PacketWriter io(cmd);
  const auto writes = [&](const SocketWriter& writer) { return writer.writePacket(cmd, io, info); };
  if (!anyOf(m_writers[kOwn], writes)) anyOf(m_writers[kCommon], writes);
  const std::optional<std::string> packet = io.finish();
  if (packet) m_socket->send(*packet);
  return packet.has_value();
}

void GameSocket::receive(const Packet& packet) {
  if (m_heartBeat) m_heartBeat->clearTimeOut();
  std::any info;
  const auto reads = [&](const SocketReader& reader) {
    PacketReader io(packet.fields);
    info = reader.readPacket(packet.command, io);
    return info.has_value();
  };
  if (!anyOf(m_readers[kOwn], reads)) anyOf(m_readers[kCommon], reads);
  onReceivePacket(packet.command, info);
}

void GameSocket::onReceivePacket(int cmd, const std::any& info) {
  std::optional<std::any> result;
  const auto processes = [&](const SocketProcesser& processer) {
    result = processer.onReceivePacket(cmd, info);
    return result.has_value();
  };
  if (anyOf(m_processers[kOwn], processes) || !anyOf(m_processers[kCommon], processes)) return;
  anyOf(m_processers[kOwn], [&](const SocketProcesser& own) { return own.onCommonCmd(cmd, *result); });
}

// ---- The heartbeat

void GameSocket::setHeartBeatInterval(double milliSecond) {
  m_heartBeatInterval = milliSecond;
  if (m_heartBeat) m_heartBeat->setInterval(milliSecond);
}

void GameSocket::onSocketConnected() {
  m_isSocketOpen = true;
  startHeartBeat();
}

void GameSocket::startHeartBeat() {
  stopHeartBeat();
  if (!m_heartBeatCmd) return;
  m_heartBeat = make<HeartBeat>(*m_socket, *m_heartBeatCmd, m_heartBeatInterval);
  m_heartBeat->setTimeOutCallBackFunc(this, [this] { onTimeout(); });
  m_heartBeat->run();
}
