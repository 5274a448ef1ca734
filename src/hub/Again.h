#pragma once

#include "core/Anim.h"

// Asks again when there was no useful answer: soon, then later, and after three times not before somebody
// asks anew.
class Again {
 public:
  void later(const Object* owner, std::function<void()> ask) {
    if (m_tries == 3) return settled();
    m_timer = callAfter(3000 * ++m_tries, owner, std::move(ask));
  }
  void settled() {
    m_tries = 0;
    m_timer.reset();
  }

 private:
  int m_tries = 0;
  TimerAnim m_timer;
};
