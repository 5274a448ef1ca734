#pragma once

#include "effects/Frames.h"

// The name of a big hand swells in the middle of a darkened screen, flies to the winner and fades.
class DaFanXin : public Node {
 public:
  static FrameList pictures();
  static bool isBig(int paiType);
  // The hand type that the text names by number or by its first run of Chinese characters; 0 if none.
  static int paiTypeOf(const std::string& paiTypeStr);

  // Only for big hands. Plays at once, and closes itself.
  DaFanXin(int paiType, Point winner);

 private:
  TimerAnim m_unmask;
};
