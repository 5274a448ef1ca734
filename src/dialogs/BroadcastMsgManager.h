#pragma once

#include <deque>
#include <optional>
#include <string>

#include "net/SocketManager.h"

// The queue of texts that the game server has sent to everybody, for the marquees to show. 0 is the highest
// priority; within a priority the oldest text is first.
class BroadcastMsgManager : public Object, public Single<BroadcastMsgManager> {
 public:
  // Dispatched when a text has been added.
  static inline const auto updateSceneEvent = EventDispatcher::getUserEvent<>();

  BroadcastMsgManager();
  bool isEmpty() const { return m_queue.empty(); }
  int getCount() const;  // a text that will be shown three times counts as three
  void clean() { m_queue.clear(); }
  // Returns the next text, or nullopt. Each is returned as often as the server wants it shown.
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
