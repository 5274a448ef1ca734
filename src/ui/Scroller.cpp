#include "ui/Scroller.h"

#include <algorithm>
#include <cmath>

#include "ui/UIConfig.h"

namespace {
// A release flips only when the event before it moved the content by more than this.
constexpr double kSlowStep = 8;
constexpr double kShortestGesture = 1;  // milliseconds
}  // namespace

double Scroller::Range::clip(double offset) const {
  return std::clamp(offset, lowest, highest);
}

Scroller::Range Scroller::content() const {
  return {std::min(m_frameLength - m_viewLength, 0.), 0};
}

Scroller::Range Scroller::pulled() const {
  const double over = m_frameLength * UIConfig::current().flippingOverFactor;
  const Range range = content();
  return {range.lowest - over, range.highest + over};
}

double Scroller::toUnitEdge(double offset, double direction) const {
  const double factor = UIConfig::current().unitTurningFactor;
  const double turning = (direction < 0 ? factor : 1 - factor) * m_unitLength;
  const double units = std::floor(std::abs(offset) / m_unitLength);
  const double into = std::abs(offset) - units * m_unitLength;
  return std::copysign((into >= turning ? units + 1 : units) * m_unitLength, offset);
}

// From where the content is to where it may rest.
double Scroller::wayBack(double direction) const {
  const Range range = content();
  return (range.holds(m_offset) ? range.clip(toUnitEdge(m_offset, direction)) : range.clip(m_offset)) -
         m_offset;
}

void Scroller::report(ScrollerStatus status) {
  m_status = status;
  m_report(status, m_offset);
}

void Scroller::setLengths(double frame, double view, double unit) {
  m_frameLength = frame, m_viewLength = view, m_unitLength = unit;
  if (!canScroll()) {
    reset();
  } else if (!m_touching && !content().holds(destination())) {
    move(content().clip(m_offset) - m_offset, UIConfig::current().reboundFrames);
  }
}

void Scroller::reset() {
  m_motion.reset();
  m_ticker.reset();
  m_touching = false;
  m_offset = 0;
  m_status = kScrollerStatusStop;
}

void Scroller::jumpTo(double offset) {
  m_motion.reset();
  m_ticker.reset();
  m_offset = content().clip(offset);
  report(kScrollerStatusStop);
}

void Scroller::glideTo(double offset) {
  const double length = content().clip(offset) - m_offset;
  if (length != 0) move(length, UIConfig::current().flippingFrames);
}

void Scroller::stop() {
  if (!m_motion) return;
  const double speed = m_motion->speed;
  jumpTo(toUnitEdge(content().clip(m_offset) + speed, speed));
}

void Scroller::onEventTouch(const Touch& touch) {
  if (!canScroll()) return;
  const double at = m_direction == kVertical ? touch.y : touch.x;
  if (touch.action == kFingerDown) {
    stop();
    m_touching = true;
    m_pressTime = FrameClock::getInstance().now();
    m_pressPos = m_lastPos = at;
    m_lastStep = 0;
  } else if (m_touching) {
    const double change = at - m_lastPos;
    m_lastPos = at;
    follow(change, touch.action);
  }
}

void Scroller::follow(double change, FingerAction action) {
  const double before = m_offset;
  m_offset = pulled().clip(m_offset + change);
  const double step = m_offset - before;
  report(m_status == kScrollerStatusStop ? kScrollerStatusStart : kScrollerStatusMoving);
  if (action != kFingerMove) {
    m_touching = false;
    release(step);
  }
  m_lastStep = step;
}

void Scroller::release(double change) {
  const UIConfig& config = UIConfig::current();
  if (const auto length = flip(change)) return move(*length, config.flippingFrames);
  const double back = wayBack(m_lastPos - m_pressPos);
  back != 0 ? move(back, config.reboundFrames) : report(kScrollerStatusStop);
}

// How far a quick gesture carries the content on; nothing when it was none.
std::optional<double> Scroller::flip(double change) const {
  const UIConfig& config = UIConfig::current();
  const double elapsed = FrameClock::getInstance().now() - m_pressTime, travel = m_lastPos - m_pressPos;
  const bool turnedBack = m_lastStep * change < 0 || travel * change < 0;
  if (elapsed <= kShortestGesture || std::abs(m_lastStep) <= kSlowStep || turnedBack) return std::nullopt;
  const double speed = travel / (elapsed / 1000) * config.flippingSpeedFactor;
  const double length = speed * config.flippingFrames / 2;
  const double target = m_offset + length;
  const double end = pulled().holds(target) ? toUnitEdge(target, length) : pulled().clip(target);
  const bool onward = (end - m_offset) * length > 0;
  if (!onward || std::abs(end - m_offset) <= 1 || std::abs(wayBack(travel)) >= 1) return std::nullopt;
  return end - m_offset;
}

// Slows down evenly and ends exactly at its destination.
void Scroller::move(double length, int frames) {
  frames = std::max(frames, 1);
  m_motion = Motion{m_offset + length, 2 * length / frames, 2 * length / frames / frames, frames};
  m_ticker = callEachFrame(nullptr, [this](int) { onFrame(); });
}

void Scroller::onFrame() {
  Motion& motion = *m_motion;
  const double before = m_offset;
  m_offset += motion.speed;
  motion.speed -= motion.slowing;
  const bool there = (m_offset - motion.destination) * (before - motion.destination) <= 0;
  if (--motion.frames > 0 && !there) return report(kScrollerStatusMoving);

  m_offset = motion.destination;
  m_motion.reset();
  m_ticker.reset();
  const double back = wayBack(m_offset - before);
  if (back != 0) move(back, UIConfig::current().reboundFrames);
  report(back != 0 ? kScrollerStatusMoving : kScrollerStatusStop);
}
