#include "dialogs/CutText.h"

#include <algorithm>

#include "data/Texts.h"

void writeCut(Text& text, const std::string& line, double maxWidth, int maxColumns) {
  constexpr double kNarrowest = 4;  // layout units; no column is narrower
  const double height = text.getSize().y;
  const auto fits = [&](int upTo) {
    text.setText(stringFormatWithString(line, upTo), 0, height);
    return text.getSize().x <= maxWidth;
  };
  int tooMany = std::min(maxColumns, int(maxWidth / kNarrowest));
  if (fits(tooMany)) return;
  int enough = 0;
  while (tooMany - enough > 1) {
    const int between = (enough + tooMany) / 2;
    if (fits(between)) {
      enough = between;
    } else {
      tooMany = between;
    }
  }
  fits(enough);
}
