#include "extension/AnimationPromotion.h"

#include "effects/ResultPictures.h"
#include "ui/Image.h"

namespace {
constexpr double kWholeTime = 3000, kFlight = 1000, kWordTick = 100;

// The stars start above the word and land in a row below it, `across` units from its middle.
struct Star {
  double across, size;
};
constexpr Star kStars[] = {{300, 61}, {200, 122}, {100, 80}, {0, 122}, {-100, 61}, {-200, 122}, {-300, 61}};
constexpr double kStarsFrom = -120, kStarsFall = 300;

// Slows down towards its end.
class EaseOut : public AnimBase {
 public:
  EaseOut(double distance, double ms) : AnimBase(kAnimNormal, 1, 0, ms), m_distance(distance) {}
  double getCurValue() const override { return m_distance * (1 - std::pow(AnimBase::getCurValue(), 2)); }

 private:
  double m_distance;
};

// Frames 1 and 2 are in the atlas map promotionPin_1, 3 and 4 in promotionPin_2, and so on.
FrameList wordFrames() {
  FrameList frames;
  for (int i = 1; i <= 13; ++i)
    frames.push_back(frameIn(("promotionPin_" + std::to_string((i + 1) / 2)).c_str(), "promotion", i));
  return frames;
}

Images* addCentred(Node& root, const FrameList& frames) {
  Images* layer = root.addChild(make<Images>(frames));
  layer->setAlign(kAlignCenter);
  return layer;
}
}  // namespace

AnimationPromotion::AnimationPromotion() {
  setSize(800, 480);
  setAlign(kAlignCenter);
}

void AnimationPromotion::play() {
  if (m_life) return;
  m_life = callAfter(kWholeTime, this, [this] { close(); });
  turnSlowly(*addCentred(*this, {ResultPictures::winLight()}));
  for (const auto& [across, size] : kStars) {
    Images* star = addCentred(*this, {frameIn("promotionPin_7", "promotion", 15)});
    star->setSize(size, size);
    star->setPos(0, kStarsFrom);
    star->addProp(
        std::make_unique<PropTranslate>(make<EaseOut>(across, kFlight), make<EaseOut>(kStarsFall, kFlight)),
        0);
    star->addPropRotate(1, kAnimRepeat, 800, kFlight, 360, 0, kCenterDrawing);
  }
  const FrameList word = wordFrames();
  runFrames(*addCentred(*this, word), int(word.size()), kAnimNormal, double(word.size()) * kWordTick);
}
