#pragma once

#include <chrono>

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Counts down the wait for free coins as mm:ss, with a picture for each digit. Shows at most 99:59.
class BankraptcyClock {
 public:
  // This needs its own clock: frames stop in the background, and the television's date may be corrected.
  using Time = std::chrono::steady_clock::time_point;
  using Now = std::function<Time()>;
  // The time since the machine was started. Unlike the steady clock, it also runs in standby.
  static Time sinceBoot();

  // Shows 00:00. `timerNode`, which holds the digits, must outlive the clock.
  explicit BankraptcyClock(DrawingBase& timerNode, Now now = sinceBoot);

  // Calls the listener a second late, so that the server's wait is over too.
  void start(long long seconds, std::function<void()> timeOutListener);

 private:
  void run();
  void update();

  DrawingBase& m_timerNode;
  Now m_now;
  long long m_time = 0;  // seconds left
  Time m_sysTime;        // of the last tick
  TimerAnim m_ticks;
  std::function<void()> m_timeOutListener;
};
