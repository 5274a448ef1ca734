#pragma once

#include <cstdlib>

// With LONG_RUN in the environment the tests that play by chance play a whole evening.
inline bool isLongRun() {
  return std::getenv("LONG_RUN") != nullptr;
}

// How often such a test does its thing.
inline int howMany(int usually, int inALongRun) {
  return isLongRun() ? inALongRun : usually;
}
