#include "core/DoubleClick.h"

#include <cmath>

#include "core/System.h"

namespace {
constexpr double kDoubleTapMs = 500;
constexpr double kStillPixels = 10;
}  // namespace

bool DoubleClick::handleTouch(const Touch& touch, const TouchCallback& handler) {
  if (touch.action == kFingerDown) {
    m_touching = true;
    m_press = touch;
    if (!m_timer) {
      m_releases = 0;
      m_timer = callAfter(kDoubleTapMs, &m_drawing, [this, handler] { onTimeout(handler); });
    }
    return handler.call(true, touch);
  }
  if (!m_touching) return true;
  m_last = touch;
  const double still = kStillPixels / System::getLayoutScale();
  if (std::abs(touch.x - m_press.x) > still || std::abs(touch.y - m_press.y) > still) m_timer.reset();
  const bool isOver = touch.action != kFingerMove;
  if (isOver) m_touching = false;
  // A handler may close the drawing, which deletes this object: use no member after calling one.
  if (!m_timer) return handler.call(true, touch);
  if (isOver && ++m_releases > 1) {
    m_releases = 0;
    m_timer.reset();
    if (touch.firstID == touch.currentID) m_tapped.call(touch);
  }
  return true;
}

void DoubleClick::onTimeout(const TouchCallback& handler) {
  m_timer.reset();
  if (m_releases == 0) return;
  Touch release = m_last;
  release.action = kFingerUp;
  handler.call(true, release);
}
