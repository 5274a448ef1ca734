#pragma once

#include "core/Anim.h"

// Repeats a failed request after 3, 6 and 9 seconds. Then it gives up or, with neverGivesUp, goes on once a
// minute.
class RetryTimer {
 public:
  explicit RetryTimer(bool neverGivesUp = false) : m_neverGivesUp(neverGivesUp) {}

  void schedule(const Object* owner, std::function<void()> ask) {
    if (m_tries == 3 && !m_neverGivesUp) return reset();
    m_timer = callAfter(m_tries == 3 ? 60000 : 3000 * ++m_tries, owner, std::move(ask));
  }
  void reset() {
    m_tries = 0;
    m_timer.reset();
  }

 private:
  bool m_neverGivesUp;
  int m_tries = 0;
  TimerAnim m_timer;
};
