#include "core/Press.h"

#include <utility>

#include "engine/FrameClock.h"

// These are estimates. To improve them, watch somebody play.
const double Reaction::kNoticeTime = 250;
const double Reaction::kSeeTime = 500;
const double Reaction::kReadTime = 1000;
const double Reaction::kStopTime = 1750;
const double Reaction::kRepeatTime = 1000;

namespace {
constexpr double kOnePlace = 60;  // layout units; closer taps are at the same place

void pressNow(Press& press, bool isOther) {
  const double now = FrameClock::getInstance().now();
  if (isOther || now > press.at + Reaction::kRepeatTime) press.seriesStart = now;
  press.at = now;
}
}  // namespace

void Presses::onKey() {
  forgetBack();
  pressNow(m_key, false);
}

void Presses::onHighlightMoved() {
  m_key.chosenAt = FrameClock::getInstance().now();
}

void Presses::onBack() {
  m_backAt = FrameClock::getInstance().now();
}

double Presses::highlightKnownSince() const {
  const double now = FrameClock::getInstance().now();
  return now < m_backAt + Reaction::kSeeTime ? -HUGE_VAL : now;
}

Press Presses::onFinger(FingerAction action, Point at) {
  const bool isElsewhere = std::hypot(at.x - m_fingerAt.x, at.y - m_fingerAt.y) >= kOnePlace;
  if (action == kFingerDown) {
    pressNow(m_finger, isElsewhere);
    m_finger.chosenAt = m_finger.seriesStart;
    m_fingerAt = at;
  } else if (isElsewhere) {
    m_fingerAt = {HUGE_VAL, HUGE_VAL};  // after a drag, a new series begins
  }
  return m_finger;
}

void Presses::runClick(const Press& press, const std::function<void()>& click) {
  const auto outer = std::exchange(m_acting, press);
  click();
  m_acting = outer;
}

bool Presses::acceptOnce(const Press& press) {
  if (press.begun() <= m_lastAccepted) return false;
  m_lastAccepted = press.begun();
  return true;
}
