#include "start/HelpItem.h"

#include "ui/Text.h"
#include "ui/TextView.h"

namespace {
constexpr double kFontSize = 30, kTitleHeight = 50;
}

HelpItem::HelpItem(double width, const JsonNode& section) {
  setSize(width, 0);
  double y = 0;
  if (const auto title = section["T"].text()) {
    addChild(make<Text>(*title, 0, kTitleHeight, kAlignLeft, "", kFontSize, 255, 244, 231));
    y += kTitleHeight;
  }
  section["D"].each([&](const std::string&, const JsonNode& row) {
    y += addRow(y, row["T"].text().value_or(""), row["D"].text().value_or(""));
  });
  setSize(width, y);
}

// Both are texts of several lines, so that they stand on one line.
double HelpItem::addRow(double y, const std::string& label, const std::string& text) {
  TextView* head = addChild(make<TextView>(label, 0, 0, kAlignTopLeft, "", kFontSize, 255, 244, 231));
  const double left = head->getSize().x;
  TextView* body =
      addChild(make<TextView>(text, getSize().x - left, 0, kAlignTopLeft, "", kFontSize, 255, 198, 0));
  head->setPos(0, y);
  body->setPos(left, y);
  return std::max(head->getSize().y, body->getSize().y);
}
