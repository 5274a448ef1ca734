#pragma once

#include "effects/Frames.h"

// The pictures of the result's animations.
namespace ResultPictures {

inline PictureSource winLight() {
  return frameIn("winPin_3", "win", 10);
}
inline PictureSource winPeople() {
  return frameIn("lostPin_3", "win", 1);
}
inline FrameList winFlag() {
  return framesIn({{"lostPin_3", "win", 2},
                   {"winPin_1", "win", 3, 5},
                   {"winPin_2", "win", 6, 8},
                   {"winPin_3", "win", 9}});
}

inline PictureSource lostLight() {
  return frameIn("lostPin_3", "lost", 1);
}
inline PictureSource lostPeople() {
  return frameIn("lostPin_3", "lost", 14);
}
inline PictureSource lostFlag() {
  return frameIn("lostPin_3", "lost", 15);
}
inline FrameList lostWord() {
  return framesIn({{"lostPin_1", "lost", 2, 6}, {"lostPin_2", "lost", 7, 11}, {"lostPin_3", "lost", 12, 13}});
}

inline PictureSource drawFlag() {
  return frameIn("lostPin_3", "draw", 1);
}
inline PictureSource drawWord() {
  return frameIn("lostPin_3", "draw", 2);
}
inline PictureSource seal() {
  return "Room/result/top.png";
}

inline FrameList all() {
  return joined(
      {{winLight(), winPeople(), lostLight(), lostPeople(), lostFlag(), drawFlag(), drawWord(), seal()},
       winFlag(),
       lostWord()});
}

}  // namespace ResultPictures
