#pragma once

#include <stdexcept>
#include <string>

// Writes one line to the log, unchanged. Never give it passwords, tokens or a host dictionary's values.
void FwLog(const std::string& line);

// Whether the game runs for testers (--debug).
inline bool DEBUGMODE = false;
// Writes a line to the log only if DEBUGMODE is on.
void DebugLog(const std::string& line);

// An error after which the game cannot go on, such as a broken data file. The error screen shows the text.
class GameError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};
