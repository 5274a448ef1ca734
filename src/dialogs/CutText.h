#pragma once

#include <limits>
#include <string>

#include "ui/Text.h"

// Writes a line that is cut with ".." where it would be wider than its room, however wide its letters are, or
// longer than so many columns. The text becomes as wide as its words.
void writeCut(Text& text, const std::string& line, double room,
              int columns = std::numeric_limits<int>::max());
