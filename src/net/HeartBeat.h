#pragma once

#include "core/Anim.h"
#include "core/Socket.h"

// Checks that the other end of the connection still answers.
class HeartBeat : public Object {
 public:
  static constexpr int s_interval = 20000;                      // milliseconds between beats
  static constexpr int s_timeOutInterval = s_interval * 3 / 4;  // milliseconds to wait for an answer

  HeartBeat(Socket& socket, int cmd, double interval = s_interval)
      : m_socket(socket), m_cmd(cmd), m_interval(interval) {}

  // Sets the time between beats; run() applies it. An answer must arrive within 3/4 of this time.
  void setInterval(double ms) { m_interval = ms; }

  // Starts or restarts the beats; the first one is sent after a whole interval.
  void run();
  void stop();
  // Called when anything has arrived from the other end.
  void clearTimeOut() { m_timeOutAnim.reset(); }
  // `func` is called once if nothing arrives in time; the beats have stopped by then.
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
