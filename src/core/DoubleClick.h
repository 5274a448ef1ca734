#pragma once

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Distinguishes a double tap from single taps. A single tap's release reaches the drawing's touch handler
// at least half a second after the press, because a second tap may follow.
class DoubleClick {
 public:
  using Tapped = Handler<void(const Touch&)>;
  using Touched = Handler<bool(const Touch&)>;

  DoubleClick(Object& drawing, Tapped tapped) : m_drawing(drawing), m_tapped(std::move(tapped)) {}

  // Returns true when the drawings below should get the touch too.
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
