#pragma once

#include <deque>
#include <functional>

#include "core/Anim.h"

// Sends the requests that follow a login, even while the screens change.
class LoginQuestions : public Object, public Single<LoginQuestions> {
 public:
  using Questions = std::deque<std::function<void()>>;

  // Sends them one after another, so that they reach the server in this order. Those not yet sent are dropped
  // after a logout or another login.
  void ask(Questions questions);
  bool allAsked() const { return !m_asking; }

 private:
  void askNext();

  Questions m_questions;
  int m_mid = 0;  // id of the player for whom they are sent
  TimerAnim m_asking;
};
