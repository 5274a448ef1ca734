#pragma once

#include "core/Anim.h"
#include "core/Socket.h"

// Tells whether the other end of the connection still lives.
class HeartBeat : public Object {
 public:
  static constexpr int s_interval = 20000;                      // milliseconds from beat to beat
  static constexpr int s_timeOutInterval = s_interval * 3 / 4;  // for something to come back

  HeartBeat(Socket& socket, int cmd, double interval = s_interval)
      : m_socket(socket), m_cmd(cmd), m_interval(interval) {}

  // Counts from the next run, and for what is to come back from the next beat.
  void setInterval(double ms) { m_interval = ms; }

  // Starts anew; the first beat goes out after a whole interval.
  void run();
  void stop();
  // Something came back.
  void clearTimeOut() { m_timeOutAnim.reset(); }
  // Called once when nothing did; the heart has stopped by then.
  void setTimeOutCallBackFunc(const Object* obj, std::function<void()> func) {
    m_timeOut = {obj, std::move(func)};
  }

 private:
  void beat();
  void onTimeOut();

  Socket& m_socket;
  int m_cmd;
  double m_interval;
  TimerAnim m_heartAnim, m_timeOutAnim;
  Handler<void()> m_timeOut;
};
