#include "engine/FrameClock.h"

#include <algorithm>
#include <utility>

FrameClock::Listener::Listener() {
  auto& all = FrameClock::getInstance().m_listeners;
  m_place = all.size();
  all.push_back(this);
}

FrameClock::Listener::~Listener() {
  if (!FrameClock::exists()) return;
  FrameClock& clock = FrameClock::getInstance();
  clock.m_listeners[m_place] = nullptr;
  clock.m_hasGaps = true;
}

void FrameClock::measure(double ms) {
  m_measuredTime += ms;
  ++m_measuredFrames;
  if (m_measuredTime < 1000) return;
  m_measuredRate = std::exchange(m_measuredFrames, 0) * 1000 / std::exchange(m_measuredTime, 0);
}

void FrameClock::advance(double ms) {
  measure(ms);
  ms = std::clamp(ms, 0.0, kLongestStep);
  m_now += ms;
  ++m_frame;
  const size_t count = m_listeners.size();
  // After a slow frame, a new listener gets a normal step, so that its animation starts at the beginning.
  const double firstStep = std::min(ms, 1000 / m_frameRate);
  // By index, since listeners are added and removed while others are called.
  for (size_t i = 0; i < count; ++i)
    if (Listener* listener = m_listeners[i])
      listener->onFrame(std::exchange(listener->m_isNew, false) ? firstStep : ms);
  if (!m_hasGaps) return;
  m_hasGaps = false;
  std::erase(m_listeners, nullptr);
  for (size_t i = 0; i < m_listeners.size(); ++i) m_listeners[i]->m_place = i;
}
