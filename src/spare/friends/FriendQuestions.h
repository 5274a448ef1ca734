#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "core/Anim.h"
#include "dialogs/PopuFrame.h"

// Shows other players' questions in dialogs, one at a time and none during a hand. Each sender has at most
// one question here.
class FriendQuestions : public Object {
 public:
  struct Question {
    int sender = 0;
    std::string text;
    std::function<void(bool yes)> answer;
    // Declines an invitation during a hand. Empty for a friend request, which can wait.
    std::function<void()> declineInHand{};
  };
  void add(Question question);

 private:
  void forgetOtherAccount();
  void poll();
  void show(Question question);
  void answer(bool yes);
  void onDialogClosed();
  std::optional<Question> removeShown();

  int m_owner = 0;
  std::deque<Question> m_waiting;
  std::optional<Question> m_shown;
  Ref<PopuFrame> m_dialog;
  TimerAnim m_pollTimer;
};
