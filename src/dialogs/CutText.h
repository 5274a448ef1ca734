#pragma once

#include <limits>
#include <string>

#include "ui/Text.h"

// Shows `line` in `text`, cut with ".." if it would be wider than `room` (layout units) or longer than
// `columns`. The text becomes as wide as what it shows.
void writeCut(Text& text, const std::string& line, double room,
              int columns = std::numeric_limits<int>::max());
