#include "effects/Sprite.h"

#include "effects/Frames.h"

Sprite::Sprite(SpriteConfig::Frames frames)
    : m_frames(std::move(frames)), m_image(addChild(make<Images>(m_frames.imgDirs))) {
  const Point size = m_image->getSize();
  setSize(size.x, size.y);
  m_image->setFillParent(true, true);
}

void Sprite::play() {
  stop();
  m_playing = true;
  m_image->setVisible(true);
  const double* roundTime = std::get_if<double>(&m_frames.roundTime);
  if (roundTime) {
    playCycles(*roundTime);
  } else {
    showFrame(0);
  }
}

void Sprite::stop() {
  if (!std::exchange(m_playing, false)) return;
  m_timerAnim.reset();
  m_image->removeProp(kFramesSlot);
  m_image->setVisible(false);
}

void Sprite::playCycles(double roundTime) {
  runFrames(*m_image, int(m_frames.imgDirs.size()), m_playMode, roundTime)->setEvent(this, [this](int) {
    onCycleEnd();
  });
}

void Sprite::onCycleEnd() {
  if (m_callback) return m_callback.call();
  if (m_playMode == kAnimNormal) close();
}

// Frames with times of their own only run forwards.
void Sprite::showFrame(size_t index) {
  if (index == m_frames.imgDirs.size()) {
    if (m_playMode == kAnimNormal) return close();
    return showFrame(0);
  }
  const auto& times = std::get<std::vector<double>>(m_frames.roundTime);
  m_image->setImageIndex(int(index));
  m_timerAnim =
      callAfter(index < times.size() ? times[index] : 0, this, [this, index] { showFrame(index + 1); });
}
