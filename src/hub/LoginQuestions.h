#pragma once

#include <deque>
#include <functional>

#include "core/Anim.h"

// What is asked once a player has logged in. It goes on while the screens change.
class LoginQuestions : public Object, public Single<LoginQuestions> {
 public:
  using Questions = std::deque<std::function<void()>>;

  // One after another, so that they reach the server in their order. Of an earlier login, or for a player who
  // has gone, nothing more is asked.
  void ask(Questions questions);
  bool allAsked() const { return !m_asking; }

 private:
  void askNext();

  Questions m_questions;
  int m_mid = 0;  // whose they are
  TimerAnim m_asking;
};
