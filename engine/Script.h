#pragma once

#include <string>
#include <vector>

#include "engine/Input.h"

// One command of a script that plays in place of a person: see docs/scripts.md.
struct ScriptStep {
  enum class Kind { Wait, Press, Touch, Drag, Shot, Tree, Quit };
  Kind kind;
  double numbers[5] = {};
  Key key{};
  std::string file;
};

// Throws UsageError with the line's number when a line is wrong.
std::vector<ScriptStep> parseScript(const std::string& text);
