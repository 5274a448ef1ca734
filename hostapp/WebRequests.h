#pragma once

#include <functional>
#include <map>

// Carries out the game's web requests. Each stands in a dictionary of its own, which tells what to send and
// takes the answer.
class WebRequests {
 public:
  explicit WebRequests(std::function<void()> answered) : m_answered(std::move(answered)) {}
  ~WebRequests();

  void execute(int id);
  void poll();  // looks for requests that the game has given up

 private:
  std::function<void()> m_answered;
  std::map<int, int> m_running;  // the game's id to the client's
};
