#include "effects/ResultAnimations.h"

#include "effects/ResultPictures.h"

using namespace ResultPictures;

namespace {
// Property slots of a layer. A layer with several scales uses kScaleSlot and the slots after it.
enum { kMoveSlot = kFramesSlot + 1, kFadeSlot, kScaleSlot };

// Later layers are drawn in front.
Images* addLayer(Node& root, const FrameList& frames, Align align, Point offset = {}) {
  Images* layer = root.addChild(make<Images>(frames));
  layer->setAlign(align);
  layer->setPos(offset.x, offset.y);
  return layer;
}

void addTurningLight(Node& root, const PictureSource& picture, double side, Point offset) {
  Images* light = addLayer(root, {picture}, kAlignCenter, offset);
  light->setSize(side, side);
  turnSlowly(*light);
}

void fadeIn(DrawingBase& layer, double ms) {
  layer.addPropTransparency(kFadeSlot, kAnimNormal, ms, 0, 0, 1);
}

// Scales the height and keeps the lower edge in place. The factors of several steps are multiplied.
AnimBase* stretchUp(DrawingBase& layer, int step, double ms, double from, double to) {
  return layer.addPropScale(kScaleSlot + step, kAnimNormal, ms, step * ms, 1, 1, from, to, kCenterXY, 0,
                            layer.getSize().y)[1];
}

// Stretches the flag up and down, then sideways.
void wobble(DrawingBase& flag) {
  constexpr double kStep = 100;
  constexpr std::array kHeights{0., 1.1, 0.9, 1.07, 0.93, 1.01, 1.};
  constexpr std::array kWidths{1., 1.02, 0.9, 1.02, 1.};
  int step = 0;
  for (size_t i = 1; i < kHeights.size(); ++i, ++step)
    stretchUp(flag, step, kStep, kHeights[i - 1], kHeights[i]);
  for (size_t i = 1; i < kWidths.size(); ++i, ++step)
    flag.addPropScale(kScaleSlot + step, kAnimNormal, kStep, step * kStep, kWidths[i - 1], kWidths[i], 1, 1,
                      kCenterDrawing);
}

void stamp(DrawingBase& layer, int step, double ms, double from, double to) {
  layer.addPropScale(kScaleSlot + step, kAnimNormal, ms, step * ms, from, to, from, to, kCenterDrawing);
}

Images* addUnfolding(Node& root, const FrameList& frames, double period, Point offset) {
  Images* layer = addLayer(root, frames, kAlignBottom, offset);
  runFrames(*layer, int(frames.size()), kAnimNormal, double(frames.size()) * period);
  return layer;
}
}  // namespace

ResultAnimation::ResultAnimation(Point pos, Point size) {
  setPos(pos.x, pos.y);
  setSize(size.x, size.y);
}

void ResultAnimation::play() {
  if (!std::exchange(m_isPlaying, true)) start();
}

void AnimationWin::start() {
  addTurningLight(*this, winLight(), 520, {-20, 90});
  Images* people = addLayer(*this, {winPeople()}, kAlignTop);
  people->addPropTranslate(kMoveSlot, kAnimNormal, 500, 0, 0, 0, 100, 0);
  fadeIn(*people, 500);
  addUnfolding(*this, winFlag(), 150, {-20, -110})->setSize(600, 180);
}

void AnimationLost::start() {
  addTurningLight(*this, lostLight(), 500, {});
  Images* people = addLayer(*this, {lostPeople()}, kAlignCenter);
  stretchUp(*people, 0, 100, 0, 1);
  fadeIn(*people, 1000);
  Images* flag = addLayer(*this, {lostFlag()}, kAlignBottom, {11, -10});
  wobble(*flag);
  fadeIn(*flag, 100);
  addUnfolding(*this, lostWord(), 100, {35, -40});
}

void AnimationDraw::start() {
  Images* people = addLayer(*this, {winPeople()}, kAlignTop);
  stretchUp(*people, 0, 200, 0, 1);
  fadeIn(*people, 200);
  Images* flag = addLayer(*this, {drawFlag()}, kAlignBottom, {0, -50});
  stretchUp(*flag, 0, 200, 0, 1.1);
  stretchUp(*flag, 1, 200, 1.06, 0.8)->setEvent(this, [this](int) {
    Images* word = addLayer(*this, {drawWord()}, kAlignBottom, {0, -35});
    stamp(*word, 0, 150, 1.6, 0.8);
    stamp(*word, 1, 150, 0.8, 1);
  });
}

void AnimationTopScore::start() {
  stamp(*addLayer(*this, {seal()}, kAlignTopLeft), 0, 700, 2.4, 1.2);
}
