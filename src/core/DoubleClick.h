#pragma once

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Tells a double tap from single ones: it holds back the releases of a drawing for half a second after a
// press.
class DoubleClick {
 public:
  using Tapped = Handler<void(const Touch&)>;
  using Touched = Handler<bool(const Touch&)>;

  DoubleClick(Object& drawing, Tapped tapped) : m_drawing(drawing), m_tapped(std::move(tapped)) {}

  // True lets the touch go on to what lies below.
  bool touched(const Touch& touch, const Touched& handler);

 private:
  void windowEnds(const Touched& handler);

  Object& m_drawing;
  Tapped m_tapped;
  TimerAnim m_window;
  int m_releases = 0;
  bool m_touching = false;
  Touch m_press, m_last;
};
