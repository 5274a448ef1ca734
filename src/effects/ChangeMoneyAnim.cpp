#include "effects/ChangeMoneyAnim.h"

#include "effects/Digits.h"
#include "ui/Image.h"

namespace {
constexpr double kMoveTime = 1400, kLife = 2800, kReadingTime = 900;
constexpr double kMoveDistance = 20;

Own<DrawingBase> figureOf(Coins money, const std::optional<PictureSource>& img) {
  if (img) return make<Image>(*img);
  Own<Node> row = Digits::row((money > 0 ? "+" : "") + std::to_string(money), money > 0);
  Image* plate = row->addChild(
      make<Image>(ChangeMoneyAnim::kPlate, kRGBA8888, kFilterLinear, NinePatch{22, 22, 22, 22}));
  plate->setLevel(-1);
  plate->setFillRegion(true, -6, 0, -6, 0);
  return row;
}
}  // namespace

ChangeMoneyAnim::ChangeMoneyAnim(Coins money, Point pos, const Look& look)
    : m_look(look), m_moneyNode(addChild(make<Node>())) {
  const Point size = m_moneyNode->addChild(figureOf(money, look.img))->getSize();
  setSize(size.x, size.y);
  setPos(pos.x, pos.y);
  setVisible(false);
}

void ChangeMoneyAnim::onClose() {
  Node::onClose();
  m_onEnd.call();
}

void ChangeMoneyAnim::show() {
  if (getVisible()) return;
  setVisible(true);
  m_reading = callAfter(kReadingTime, this, [this] {
    m_read = true;
    showNextIfRead();
  });
  if (!m_look.bAni) return;
  const double top = m_look.img ? 0 : -getSize().y / 2;
  m_moneyNode->addPropTranslate(1, kAnimNormal, kMoveTime, 0, 0, 0, kMoveDistance, top);
  m_moneyNode->addPropTransparency(2, kAnimNormal, kMoveTime, 0, 0.5, 1);
  if (m_look.delay) m_life = callAfter(kLife, this, [this] { close(); });
}

void ChangeMoneyAnim::showInPlaceOf(ChangeMoneyAnim& earlier) {
  if (earlier.m_next) return showInPlaceOf(*earlier.m_next);
  earlier.m_next = this;
  earlier.showNextIfRead();
}

void ChangeMoneyAnim::showNextIfRead() {
  if (!m_read || !m_next) return;
  m_next->show();
  close();
}
