#include "dialogs/AnimationAwardTips.h"

#include <algorithm>

#include "ui/Image.h"
#include "ui/Levels.h"
#include "ui/Text.h"
#include "ui/TextView.h"

namespace {
constexpr int kTipSlot = 1;
constexpr double kFadeIn = 300, kDuration = 2500;  // milliseconds
constexpr double kEnds = 120;                      // width of each of the picture's ends, which show coins
constexpr double kWidest = 900;  // a wider text is written smaller, and wrapped if still too wide
}  // namespace

void AnimationAwardTips::play(const std::string& text) {
  if (text.empty()) return;
  m_tip = make<Node>();
  m_tip->setLevel(Levels::kAwardTip);
  m_tip->setPickable(false);
  auto* picture = m_tip->addChild(
      make<Image>("Common/coinBanner.png", kRGBA8888, kFilterLinear, NinePatch{kEnds, kEnds, 0, 0}));
  DrawingBase* line = m_tip->addChild(make<Text>(text, 0, 0, kAlignCenter, "", 40, 150, 40, 40));
  if (line->getSize().x > kWidest) {
    m_tip->removeChild(line);
    line = m_tip->addChild(make<TextView>(text, kWidest, 0, kAlignCenter, "", 30, 150, 40, 40));
  }
  const Point size = picture->getSize();
  picture->setSize(std::max(size.x, line->getSize().x + 2 * kEnds), std::max(size.y, line->getSize().y + 30));
  m_tip->setSize(picture->getSize().x, picture->getSize().y);
  line->setAlign(kAlignCenter);
  m_tip->setAlign(kAlignCenter);
  m_tip->addToRoot();
  m_tip->addPropTransparency(kTipSlot, kAnimNormal, kFadeIn, 0, 0, 1);
  m_end = callAfter(kDuration, nullptr, [this] { stop(); });
}

void AnimationAwardTips::stop() {
  m_end.reset();
  m_tip.reset();
}
