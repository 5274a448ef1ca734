#pragma once

#include <functional>
#include <optional>

#include "core/Anim.h"
#include "core/DrawingBase.h"
#include "ui/UIConfig.h"

// Turns fingers into one offset along an axis: content follows the finger, flips on after a quick release,
// can be pulled a little past its ends and springs back, and comes to rest on the edge of a unit.
//
// Offset 0 has the start of the content at the start of its frame; further on it is negative.
class Scroller {
 public:
  using Report = std::function<void(ScrollerStatus status, double offset)>;  // at every change
  Scroller(Direction direction, Report report) : m_direction(direction), m_report(std::move(report)) {}

  UIConfig::ScrollerTuning tuning = UIConfig::current().scroller;
  // Content that was pulled further than this past its end or its start springs back only so far, and stays
  // there until it is moved or its lengths are set.
  void setReboundMargin(double forwardMargin, double backwardMargin) {
    m_forwardMargin = forwardMargin, m_backwardMargin = backwardMargin;
  }
  // On its way back to a margin, or held there.
  bool isMarginRebounding() const { return m_isMarginRebounding; }

  void setDirection(Direction direction) { m_direction = direction; }
  // An offset that these lengths leave past an end springs back.
  void setLengths(double frame, double view, double unit);
  bool canScroll() const { return m_frameLength > 0 && m_unitLength > 0 && m_viewLength > m_frameLength; }

  double getOffset() const { return m_offset; }
  // Back at the start, at rest, without a report.
  void reset();
  // At once, without motion; both hold the offset within the content.
  void jumpTo(double offset);
  void glideTo(double offset);
  // Where the content will be once it rests.
  double destination() const { return m_motion ? m_motion->destination : m_offset; }

  void onEventTouch(const Touch& touch);
  // Ends a motion where it is.
  void stop();

 private:
  struct Range {
    double lowest, highest;
    double clip(double offset) const;
    bool holds(double offset) const { return offset >= lowest && offset <= highest; }
  };
  struct Motion {
    double destination, speed, slowing;
    int frames;
  };
  Range content() const;
  Range pulled() const;
  double toUnitEdge(double offset, double direction) const;
  double restingPlace(double direction) const;
  bool rebound(double direction);
  void follow(double change, FingerAction action);
  void release(double change);
  std::optional<double> flip(double change) const;
  void moveTo(double destination, int frames);
  void onFrame();
  void report(ScrollerStatus status);
  void settle(double offset);

  Direction m_direction;
  Report m_report;
  double m_frameLength = 0, m_viewLength = 0, m_unitLength = 1;
  double m_forwardMargin = 0, m_backwardMargin = 0;
  bool m_isMarginRebounding = false;
  double m_offset = 0;
  ScrollerStatus m_status = kScrollerStatusStop;

  bool m_touching = false;
  double m_pressTime = 0, m_pressPos = 0, m_lastPos = 0;
  double m_lastStep = 0;  // of the offset, by the last event of the gesture

  std::optional<Motion> m_motion;
  TimerAnim m_ticker;
};
