#pragma once

#include <deque>
#include <functional>

#include "core/Anim.h"

// Sends the requests that follow a login, even while the screens change.
class LoginRequests : public Object, public Single<LoginRequests> {
 public:
  using Queue = std::deque<std::function<void()>>;

  // Sends the requests one after another, so that they reach the server in this order. After a logout or
  // another login, the remaining requests are dropped.
  void send(Queue requests);
  bool isDone() const { return !m_sendTimer; }

 private:
  void sendNext();

  Queue m_requests;
  int m_mid = 0;  // id of the player for whom the requests are sent
  TimerAnim m_sendTimer;
};
