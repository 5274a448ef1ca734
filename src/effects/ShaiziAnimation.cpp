#include "effects/ShaiziAnimation.h"

#include "core/Sound.h"
#include "effects/Random.h"

namespace {
constexpr double kRollTick = 50;
constexpr int kTumbles = 16, kLastTick = 25;
constexpr FrameRange kTumbling{"shaiziPin", "shaizi_anmi", 1, kTumbles};

PictureSource face(int points) {
  return atlasPicture("TeachPin", "TeachPin", "shaizi" + std::to_string(points));
}
}  // namespace

FrameList ShaiziAnimation::pictures() {
  FrameList all = framesIn({kTumbling});
  for (int points = 1; points <= 6; ++points) all.push_back(face(points));
  return all;
}

ShaiziAnimation::ShaiziAnimation(const Rect& area, std::function<void()> onEnd)
    : m_rotateImg(addChild(make<Images>(framesIn({kTumbling})))),
      m_onEnd(std::move(onEnd)),
      m_timer(callEvery(kRollTick, this, [this](int passes) { onTimer(passes + 1); })) {
  setName(kName);
  setPos(area.x, area.y);
  setSize(area.w, area.h);
  GameEffect::getInstance().play(kSound);
}

void ShaiziAnimation::onTimer(int step) {
  if (step < kTumbles) m_rotateImg->setImageIndex(step);
  if (step == kTumbles) showResult();
  if (step < kLastTick) return;
  close();
  if (m_onEnd) m_onEnd();
}

void ShaiziAnimation::showResult() {
  m_rotateImg->setVisible(false);
  for (const double x : {90, 214}) addChild(make<Image>(face(Random::whole(6))))->setPos(x, 230);
}
