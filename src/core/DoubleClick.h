#pragma once

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Distinguishes a double tap from single taps. A single tap's release reaches the drawing's touch handler
// at least half a second after the press, because a second tap may follow.
class DoubleClick {
 public:
  using TapCallback = Handler<void(const Touch&)>;
  using TouchCallback = Handler<bool(const Touch&)>;

  DoubleClick(Object& drawing, TapCallback tapped) : m_drawing(drawing), m_tapped(std::move(tapped)) {}

  // Returns true when the drawings below should get the touch too.
  bool handleTouch(const Touch& touch, const TouchCallback& handler);

 private:
  void onTimeout(const TouchCallback& handler);

  Object& m_drawing;
  TapCallback m_tapped;
  TimerAnim m_timer;
  int m_releases = 0;
  bool m_touching = false;
  Touch m_press, m_last;
};
