#include "effects/GameResultNumberAnim.h"

#include <cmath>

#include "data/Texts.h"
#include "effects/Digits.h"

namespace {
constexpr int kSteps = 30;
constexpr double kCountTick = 60;

// Leaves a gap after the sign, so that the figure is as wide as `final` would be.
Own<Node> figureOf(Coins shown, Coins final) {
  const std::string text = signedMoney(shown);
  Own<Node> row = Digits::row(text, shown >= 0);
  const std::vector<DrawingBase*> letters = row->getChildren();
  const double room = double(signedMoney(final).size() - text.size()) * letters[0]->getSize().x;
  for (size_t i = 1; i < letters.size(); ++i) letters[i]->setPos(letters[i]->getPos().x + room, 0);
  return row;
}
}  // namespace

GameResultNumberAnim::GameResultNumberAnim(Coins amount, bool bAnim) : m_number(amount), m_bAnim(bAnim) {
  const Point size = figureOf(amount, amount)->getSize();
  setSize(size.x, size.y);
}

void GameResultNumberAnim::show() {
  if (!m_bAnim) return loadNumber(m_number);
  if (!m_timerAnim) m_timerAnim = callEvery(kCountTick, this, [this](int passes) { count(passes + 1); });
}

// Counts fast at first, then slower.
void GameResultNumberAnim::count(int step) {
  const double value = std::floor(double(m_number) * std::sin(step * M_PI / 2 / kSteps));
  const bool arrived = step >= kSteps || std::abs(value) >= std::abs(double(m_number));
  loadNumber(arrived ? m_number : Coins(value));
  if (arrived) m_timerAnim.reset();
}

void GameResultNumberAnim::loadNumber(Coins shown) {
  removeAllChildren();
  addChild(figureOf(shown, m_number));
}
