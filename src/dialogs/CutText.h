#pragma once

#include <limits>
#include <string>

#include "ui/Text.h"

// Shows `line` in `text`, cut with ".." if it would be wider than `maxWidth` (layout units) or longer than
// `maxColumns`. The text becomes as wide as what it shows.
void writeCut(Text& text, const std::string& line, double maxWidth,
              int maxColumns = std::numeric_limits<int>::max());
