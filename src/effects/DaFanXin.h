#pragma once

#include "effects/Frames.h"

// The name of a big hand swells in the middle of a darkened screen, flies to the winner and fades.
class DaFanXin : public Node {
 public:
  static FrameList pictures();
  static bool isBig(int paiType);
  // Of a number in digits, or of the first run of Chinese in the text; 0 when that names no hand type.
  static int paiTypeOf(const std::string& paiTypeStr);

  // Of a big hand. Plays at once, and closes itself.
  DaFanXin(int paiType, Point winner);

 private:
  TimerAnim m_unmask;
};
