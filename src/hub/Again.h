#pragma once

#include "core/Anim.h"

// Repeats a failed request after 3, 6 and 9 seconds. Then it gives up or, with neverGivesUp, goes on once a
// minute.
class Again {
 public:
  explicit Again(bool neverGivesUp = false) : m_neverGivesUp(neverGivesUp) {}

  void later(const Object* owner, std::function<void()> ask) {
    if (m_tries == 3 && !m_neverGivesUp) return settled();
    m_timer = callAfter(m_tries == 3 ? 60000 : 3000 * ++m_tries, owner, std::move(ask));
  }
  void settled() {
    m_tries = 0;
    m_timer.reset();
  }

 private:
  bool m_neverGivesUp;
  int m_tries = 0;
  TimerAnim m_timer;
};
