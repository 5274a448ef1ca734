#pragma once

#include "core/Anim.h"
#include "table/TablePictures.h"

// The countdown in the middle of the table, with an arrow towards the seat whose turn it is: green, and red
// for the last three seconds. Nothing happens at 00: the game server enforces its time limit itself.
class OutCardTimer : public Node {
 public:
  OutCardTimer();

  void show(std::optional<LocalSeat> seat, int seconds);
  // Changes only the arrow; the time runs on.
  void showTipAtPlayer(std::optional<LocalSeat> seat);
  void hide();
  int curTime() const { return m_curTime; }
  // For checking the art: shows all four green arrows at once, and never removes them.
  void test();

 private:
  void showTime();

  std::optional<LocalSeat> m_seat;
  int m_curTime = 0;
  Image* m_arrow;
  TwoDigits* m_digits;
  TimerAnim m_ticks;
};
