#include "results/ResultDetailList.h"

#include <cmath>

#include "data/Texts.h"
#include "ui/UICreator.h"

namespace {
constexpr double kNameX = 20, kStripX = 230, kMoneyX = 610, kFontSize = 26;
constexpr double fanshuDist = 10;  // gap after each fan
constexpr double kStripWidth = kMoneyX - kStripX - 16;

constexpr double kTick = 50, kStep = 3;  // milliseconds, and layout units for each tick
constexpr int kPauseTicks = 60;

Text* addText(DrawingBase& parent, const std::string& text, double x) {
  return parent.addChild(
      UICreator::createText(text, x, 0, 0, ResultDetailList::kHeight, kAlignLeft, kFontSize, 255, 255, 255));
}

// A node that clips its children.
struct Strip : Node {
  std::optional<Rect> childClip() const override { return Rect{0, 0, m_width, m_height}; }
};

// How many steps a text has moved: it pauses, moves by all its steps, pauses, and moves back.
int stepsGone(int ticks, int steps) {
  const int way = kPauseTicks + steps;
  const int moved = std::max(0, ticks % way - kPauseTicks);
  return ticks / way % 2 == 0 ? moved : steps - moved;
}
}  // namespace

std::string shortName(const std::string& nickName) {
  return stringFormatWithString(nickName, 8);
}

// Formats the sum like the players' coins at the table.
std::string sumWithSign(Coins money) {
  return (money < 0 ? "" : "+") + trunNumberIntoThreeOneFormWithInt(money, true);
}

ResultDetailList::ResultDetailList(const ResultRowData& row) {
  setSize(kWidth, kHeight);
  bg = addChild(UICreator::createImgContainsWH("Common/blank.png", 0, 0, kWidth, kHeight));
  bg->setVisible(row.type == ResultRowData::dataTypeGFXY);
  addText(*this, shortName(row.nickName), kNameX);
  addStrip(row);
  Text* money = addText(*this, sumWithSign(row.money), kMoneyX);
  if (row.money < 0) {
    money->setTextColor(255, 140, 125);
  } else {
    money->setTextColor(255, 200, 0);
  }
}

void ResultDetailList::addStrip(const ResultRowData& row) {
  Strip* strip = addChild(make<Strip>());
  strip->setPos(kStripX, 0);
  strip->setSize(kStripWidth, kHeight);
  Node* content = strip->addChild(make<Node>());
  double width = addText(*content, row.description, 0)->getSize().x;
  for (const std::string& fan : row.fans)
    width += addText(*content, " " + fan, width)->getSize().x + fanshuDist;
  if (const double overhang = width - kStripWidth; overhang > 5) moveStrip(*content, overhang);
}

void ResultDetailList::moveStrip(DrawingBase& content, double overhang) {
  const int steps = int(std::ceil(overhang / kStep));
  m_scrollTimer = callEvery(kTick, this, [&content, steps](int passes) {
    content.setPos(-kStep * stepsGone(passes + 1, steps), 0);
  });
}
