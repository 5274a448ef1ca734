#pragma once

#include <string>

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Shows for a moment, in the middle of the screen, which coins or items the player has just received.
class AnimationAwardTips : public Single<AnimationAwardTips> {
 public:
  // Shows a tip in place of an earlier one. An empty text does nothing.
  void play(const std::string& text);
  void stop();

 private:
  Own<Node> m_tip;
  TimerAnim m_end;
};
