#include "table_side/TableTalk.h"

#include "data/PlayerManager.h"
#include "data/Texts.h"
#include "net/SocketManager.h"
#include "table_side/QuickChatWnd.h"

namespace {
constexpr size_t kLongestLog = 50;
}  // namespace

TableTalk::TableTalk(Seats seats) : m_seats(std::move(seats)) {
  EventDispatcher::getInstance().registerEvent(SocketManager::s_serverMsg, this,
                                               &TableTalk::onSocketPackEvent);
}

void TableTalk::showWindow() {
  if (!m_window) m_window = CustomNode::open(make<QuickChatWnd>(), this);
  m_window->show(m_chatLog);
}

void TableTalk::onSocketPackEvent(ServerMsg msg) {
  route(msg, this, &TableTalk::userChat, &TableTalk::userFace);
}

void TableTalk::userChat(const server::UserChat& said) {
  const auto seat = players().getLocalSeatIdByMid(said.userId);
  if (!seat || publ_trim(said.chatinfo).empty()) return;
  m_chatLog.insert(m_chatLog.begin(), said.chatinfo);
  if (m_chatLog.size() > kLongestLog) m_chatLog.pop_back();
  m_seats.showChat(*seat, said.chatinfo);
}

void TableTalk::userFace(const server::SendFace& sent) {
  if (const auto seat = players().getLocalSeatIdByMid(sent.userId)) m_seats.showFace(*seat, sent.faceType);
}
