#pragma once

#include "core/DrawingBase.h"

// A new level: the word grows before a turning light, and seven stars fly out. It stands in the middle of its
// parent and closes itself 3 s after `play`.
class AnimationPromotion : public Node {
 public:
  AnimationPromotion();

  void play();  // a second call does nothing

 private:
  TimerAnim m_life;
};
