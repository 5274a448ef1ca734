#include "dialogs/BroadcastMsgManager.h"

#include <algorithm>

#include "data/Texts.h"

namespace {
constexpr int kMostTimes = 100;
}

BroadcastMsgManager::BroadcastMsgManager() {
  EventDispatcher::getInstance().registerEvent(SocketManager::s_serverMsg, this,
                                               &BroadcastMsgManager::onServerMsg);
}

void BroadcastMsgManager::onServerMsg(ServerMsg message) {
  route(message, this, &BroadcastMsgManager::receiveBroadcastMsg);
}

void BroadcastMsgManager::receiveBroadcastMsg(const server::RadioMsg& record) {
  const std::string msg = publ_trim(record.msg);
  if (record.type == server::RadioMsg::SmallHorn || msg.empty()) return;
  const auto isLower = [&](const Waiting& other) { return other.priority > record.priority; };
  m_queue.insert(std::find_if(m_queue.begin(), m_queue.end(), isLower),
                 {msg, record.priority, std::clamp(record.times, 1, kMostTimes)});
  EventDispatcher::getInstance().dispatch(updateSceneEvent);
}

int BroadcastMsgManager::getCount() const {
  int count = 0;
  for (const Waiting& waiting : m_queue) count += waiting.times;
  return count;
}

std::optional<std::string> BroadcastMsgManager::pop() {
  if (m_queue.empty()) return std::nullopt;
  std::string msg = m_queue.front().msg;
  if (--m_queue.front().times == 0) m_queue.pop_front();
  return msg;
}
