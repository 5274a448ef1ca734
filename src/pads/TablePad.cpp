#include "pads/TablePad.h"

const char* TablePad::nameOf(Look look) {
  constexpr const char* kNames[] = {"idle",    "ready", "missingSuit", "swapThree",
                                    "discard", "claim", "autoPlay"};
  return kNames[look];
}
