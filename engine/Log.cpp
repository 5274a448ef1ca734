#include "engine/Log.h"

#include <cstdio>

void FwLog(const std::string& line) {
  std::fprintf(stderr, "%s\n", line.c_str());
}

void DebugLog(const std::string& line) {
  if (DEBUGMODE) FwLog(line);
}
