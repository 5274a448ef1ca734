#include "core/Anim.h"

#include <algorithm>
#include <cmath>

AnimBase::AnimBase(AnimType type, double startValue, double endValue, double duration, double delay)
    : m_type(type),
      m_start(startValue),
      m_end(endValue),
      m_duration(duration),
      m_delay(std::max(0., delay)) {}

double AnimBase::progress() const {
  if (m_delay > 0) return 0;
  const double part = m_over || m_duration <= 0 ? 1 : std::clamp(m_elapsed / m_duration, 0., 1.);
  return m_type == kAnimLoop && m_passes % 2 == 1 ? 1 - part : part;
}

double AnimBase::getCurValue() const {
  return m_start + (m_end - m_start) * progress();
}

void AnimBase::onFrame(double ms) {
  if (closed() || m_over) return;
  if (m_delay > 0) {
    m_delay -= ms;
    if (m_delay > 0) return;
    ms = -m_delay;
    m_delay = 0;
  }
  m_elapsed += ms;
  if (m_elapsed < m_duration) return;
  if (m_type == kAnimNormal) m_over = true;
  m_elapsed = m_duration > 0 ? std::fmod(m_elapsed, m_duration) : 0;
  m_event.call(m_passes++);
}

double AnimIndex::getCurValue() const {
  if (m_res.empty()) return 0;
  return m_res[size_t(std::clamp(AnimInt::getCurValue(), 0., double(m_res.size() - 1)))];
}

TimerAnim callAfter(double ms, const Object* owner, std::function<void()> func) {
  TimerAnim timer = make<AnimInt>(kAnimNormal, 0, 1, ms);
  timer->setEvent(owner, [func = std::move(func)](int) { func(); });
  return timer;
}

TimerAnim callEvery(double ms, const Object* owner, std::function<void(int)> func) {
  TimerAnim timer = make<AnimInt>(kAnimRepeat, 0, 1, ms);
  timer->setEvent(owner, std::move(func));
  return timer;
}

TimerAnim callEachFrame(const Object* owner, std::function<void(int)> func) {
  return callEvery(1, owner, std::move(func));
}
