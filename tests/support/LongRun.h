#pragma once

#include <cstdlib>

// With LONG_RUN in the environment, random tests go on for a whole evening.
inline bool isLongRun() {
  return std::getenv("LONG_RUN") != nullptr;
}

// How many rounds a random test plays.
inline int howMany(int usually, int inALongRun) {
  return isLongRun() ? inALongRun : usually;
}
