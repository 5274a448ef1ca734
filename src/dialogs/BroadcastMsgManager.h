#pragma once

#include <deque>
#include <optional>
#include <string>

#include "net/SocketManager.h"

// The texts that the game server has sent to everybody and that no marquee has shown yet. 0 is the highest
// priority; within a priority the oldest comes first.
class BroadcastMsgManager : public Object, public Single<BroadcastMsgManager> {
 public:
  // Something waits.
  static inline const auto updateSceneEvent = EventDispatcher::getUserEvent<>();

  BroadcastMsgManager();
  bool isEmpty() const { return m_queue.empty(); }
  int getCount() const;  // a text counts as often as it will be shown
  void clean() { m_queue.clear(); }
  // The next text to show, as often as the server asked.
  std::optional<std::string> pop();

 private:
  void onServerMsg(ServerMsg message);
  void receiveBroadcastMsg(const server::RadioMsg& record);

  struct Waiting {
    std::string msg;
    int priority, times;
  };
  std::deque<Waiting> m_queue;
};
