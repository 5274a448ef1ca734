#pragma once

#include <functional>
#include <map>

// Sends the game's web requests. Each has its own dictionary, which holds what to send and receives the
// answer.
class WebRequests {
 public:
  explicit WebRequests(std::function<void()> onReply) : m_onReply(std::move(onReply)) {}
  ~WebRequests();

  void execute(int id);
  void poll();  // aborts the requests that the game has cancelled

 private:
  std::function<void()> m_onReply;
  std::map<int, int> m_running;  // HttpClient's request ids, by the game's request ids
};
