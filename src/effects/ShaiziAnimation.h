#pragma once

#include "effects/Frames.h"
#include "ui/Image.h"

// Two dice tumble for 800 ms, rest for 450 and close. Their numbers have no meaning in the game.
class ShaiziAnimation : public Node {
 public:
  static constexpr const char* kName = "shaizi";
  static constexpr const char* kSound = "AUDIO_SZ";
  static FrameList pictures();

  // Rolls at once. `onEnd` is called after it has closed itself, but not when something else closes it.
  ShaiziAnimation(const Rect& area, std::function<void()> onEnd);

 private:
  void onTimer(int step);
  void showResult();

  Images* m_rotateImg;
  std::function<void()> m_onEnd;
  TimerAnim m_timer;
};
