#include "effects/FrameAnimation.h"

namespace {
int frameAt(const FrameAnimation::Layer& layer, int tick) {
  int left = tick - 1;
  for (const FrameAnimation::Run& run : layer.runs) {
    const int frames = run.to - run.from + 1, length = frames * run.ticks * run.times;
    if (left < length) return run.from + left / run.ticks % frames;
    left -= length;
  }
  return FrameAnimation::kHidden;
}
}  // namespace

FrameAnimation::FrameAnimation(const Timeline& timeline, Point pos) : m_timeline(timeline) {
  setName(timeline.name);
  setPos(pos.x, pos.y);
  setSize(timeline.size.x, timeline.size.y);
  for (const Layer& layer : timeline.layers) {
    Images* images = m_layers.emplace_back(addChild(make<Images>(framesIn({layer.frames}))));
    images->setVisible(false);
    images->setLevel(layer.level);
    images->setAlign(layer.align);
    images->setPos(layer.offset.x, layer.offset.y);
    if (layer.size) images->setSize(layer.size->x, layer.size->y);
  }
}

void FrameAnimation::play() {
  if (!m_timer) m_timer = callEvery(m_timeline.period, this, [this](int passes) { show(passes + 1); });
}

void FrameAnimation::show(int tick) {
  if (tick == m_timeline.lastTick) return close();
  for (size_t i = 0; i < m_layers.size(); ++i) {
    const int frame = frameAt(m_timeline.layers[i], tick);
    m_layers[i]->setVisible(frame != kHidden);
    if (frame != kHidden) m_layers[i]->setImageIndex(frame);
  }
}
