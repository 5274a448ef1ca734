#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/DrawingBase.h"
#include "data/GameConfig.h"
#include "wire/ServerMessages.h"

class QuickChatWnd;

// The chat at a table. Shows the players' messages at their seats, and keeps the log and the chat window.
class TableTalk : public Node {
 public:
  struct Seats {
    std::function<void(LocalSeat, const std::string& msg)> showChat;
    std::function<void(LocalSeat, int faceType)> showFace;
  };
  explicit TableTalk(Seats seats);

  void showWindow();

 private:
  void onSocketPackEvent(ServerMsg msg);
  void userChat(const server::UserChat& said);
  void userFace(const server::SendFace& sent);

  Seats m_seats;
  std::vector<std::string> m_chatLog;  // the latest first
  Ref<QuickChatWnd> m_window;
};
