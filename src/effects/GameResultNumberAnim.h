#pragma once

#include "core/DrawingBase.h"
#include "data/GameConfig.h"

// The player's result of a hand in digit pictures of 51 × 64, with its sign. From the start it has the size
// of the final figure, so it can be aligned or scaled in its parent; it is empty until `show`.
class GameResultNumberAnim : public Node {
 public:
  // With `bAnim` it counts up from 0 in 1800 ms.
  GameResultNumberAnim(Coins amount, bool bAnim);

  void show();  // does nothing while it counts

 private:
  void count(int step);
  void loadNumber(Coins shown);

  Coins m_number;
  bool m_bAnim;
  TimerAnim m_timerAnim;
};
