#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>

#include "core/Anim.h"
#include "dialogs/PopuFrame.h"

// What other players ask of the own one: one dialog at a time, one question from each of them, and none in a
// hand.
class FriendQuestions : public Object {
 public:
  struct Question {
    int sender = 0;
    std::string text;
    std::function<void(bool yes)> answer;
    // An invitation cannot wait: this answers it in a hand, and a closed dialog says no. A request has none.
    // It waits for the hand's end, and a player who closes one finds them all in his notices.
    std::function<void()> inHand{};
  };
  void add(Question question);

 private:
  void forgetOtherAccount();
  void look();
  void show(Question question);
  void answer(bool yes);
  void onDialogClosed();
  std::optional<Question> takeDown();

  int m_owner = 0;
  std::deque<Question> m_waiting;
  std::optional<Question> m_shown;
  Ref<PopuFrame> m_dialog;
  TimerAnim m_watch;
};
