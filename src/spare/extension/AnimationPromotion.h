#pragma once

#include "core/DrawingBase.h"

// The effect for a new level: a word grows in front of a turning light, and seven stars fly out. It is in
// the middle of its parent and closes itself 3 s after `play`.
class AnimationPromotion : public Node {
 public:
  AnimationPromotion();

  void play();  // a second call does nothing

 private:
  TimerAnim m_life;
};
