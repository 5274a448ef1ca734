#include "start/HelpItem.h"

#include <algorithm>

#include "ui/Image.h"
#include "ui/Looks.h"
#include "ui/TextView.h"

namespace {
constexpr double kFontSize = 30, kTitleHeight = 50, kGap = 10;
constexpr Looks::Colour kLabel{255, 244, 231}, kRow{255, 198, 0}, kTerms{255, 255, 255};

// In the order in which they stand.
constexpr struct {
  const char* key;
  double fontSize;
  Looks::Colour colour;
  double gapBefore;
} kTitles[] = {{"T", kFontSize, kLabel, 0},
               {"T1", kFontSize, kLabel, 0},
               {"T_S", 38, kTerms, 0},
               {"T_D", kFontSize, kTerms, 50}};

Own<TextView> lines(const std::string& text, double width, Looks::Colour colour) {
  return make<TextView>(text, width, 0, kAlignTopLeft, "", kFontSize, colour.r, colour.g, colour.b);
}
}  // namespace

HelpItem::HelpItem(double width, const JsonNode& section) {
  setSize(width, 0);
  double y = 0;
  for (const auto& [key, fontSize, colour, gapBefore] : kTitles)
    if (const auto title = section[key].text())
      y +=
          gapBefore + addBelow(y + gapBefore, Looks::text(*title, fontSize, colour, {0, 0, 0, kTitleHeight}));
  if (const auto terms = section["D_S"].text()) y += addBelow(y, lines(*terms, width, kTerms)) + kGap;
  section["D"].each([&](const std::string&, const JsonNode& row) {
    y += addRow(y, row["T"].text().value_or(""), row["D"].text().value_or(""));
    if (const auto file = row["F"].text()) y += addBelow(y, make<Image>(*file)) + kGap;
  });
  setSize(width, y);
}

double HelpItem::addBelow(double y, Own<DrawingBase> part) {
  part->setPos(0, y);
  return addChild(std::move(part))->getSize().y;
}

// Both are texts of several lines, so that they stand on one line.
double HelpItem::addRow(double y, const std::string& label, const std::string& text) {
  TextView* head = addChild(lines(label, 0, kLabel));
  const double left = head->getSize().x;
  TextView* body = addChild(lines(text, getSize().x - left, kRow));
  head->setPos(0, y);
  body->setPos(left, y);
  return std::max(head->getSize().y, body->getSize().y);
}
