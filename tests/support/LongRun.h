#pragma once

#include <cstdlib>

// With LONG_RUN in the environment, random tests play many more rounds.
inline bool isLongRun() {
  return std::getenv("LONG_RUN") != nullptr;
}

// How many rounds a random test plays.
inline int howMany(int usually, int inALongRun) {
  return isLongRun() ? inALongRun : usually;
}
