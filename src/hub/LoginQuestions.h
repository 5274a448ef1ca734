#pragma once

#include <deque>
#include <functional>

#include "core/Anim.h"

// Sends the requests that follow a login, even while the screens change.
class LoginQuestions : public Object, public Single<LoginQuestions> {
 public:
  using Questions = std::deque<std::function<void()>>;

  // Sends the requests one after another, so that they reach the server in this order. After a logout or
  // another login, the remaining requests are dropped.
  void ask(Questions questions);
  bool allAsked() const { return !m_asking; }

 private:
  void askNext();

  Questions m_questions;
  int m_mid = 0;  // id of the player for whom the requests are sent
  TimerAnim m_asking;
};
