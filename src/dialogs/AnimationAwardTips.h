#pragma once

#include <string>

#include "core/Anim.h"
#include "core/DrawingBase.h"

// A tip in the middle of the screen that tells of coins or things just received, for a moment.
class AnimationAwardTips : public Single<AnimationAwardTips> {
 public:
  // Takes the place of the tip before. An empty text shows nothing.
  void play(const std::string& text);
  void stop();

 private:
  Own<Node> m_tip;
  TimerAnim m_end;
};
