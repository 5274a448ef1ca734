#pragma once

#include <functional>
#include <optional>

#include "core/Anim.h"
#include "core/DrawingBase.h"
#include "ui/UIConfig.h"

// Turns touches into an offset along one axis. Content follows the finger, moves on after a quick release (a
// flip), can be pulled a little past its ends and springs back, and stops at the edge of a unit (a row).
//
// At offset 0 the content begins at the start of its frame. Scrolling on makes the offset negative.
class Scroller {
 public:
  using ScrollCallback =
      std::function<void(ScrollerStatus status, double offset)>;  // at every step of scrolling
  Scroller(Direction direction, ScrollCallback report)
      : m_direction(direction), m_report(std::move(report)) {}

  UIConfig::ScrollerTuning tuning = UIConfig::current().scroller;
  // Content that was pulled past its end or start by more than the margin springs back only to the margin. It
  // stays there until it is moved or setLengths() is called.
  void setReboundMargin(double forwardMargin, double backwardMargin) {
    m_forwardMargin = forwardMargin, m_backwardMargin = backwardMargin;
  }
  // Whether the content is springing back to a margin, or is held there.
  bool isMarginRebounding() const { return m_isMarginRebounding; }

  void setDirection(Direction direction) { m_direction = direction; }
  // If the content is past an end with the new lengths, it springs back.
  void setLengths(double frame, double view, double unit);
  bool canScroll() const { return m_frameLength > 0 && m_unitLength > 0 && m_viewLength > m_frameLength; }

  double getOffset() const { return m_offset; }
  // Sets the offset to 0 and ends any motion, without a report.
  void reset();
  // jumpTo() moves at once, glideTo() over several frames. Both keep the offset within the content.
  void jumpTo(double offset);
  void glideTo(double offset);
  // The offset at which the content will stop.
  double destination() const { return m_motion ? m_motion->destination : m_offset; }

  void onEventTouch(const Touch& touch);
  // Ends a motion at once, at a unit edge close by.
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
  ScrollCallback m_report;
  double m_frameLength = 0, m_viewLength = 0, m_unitLength = 1;
  double m_forwardMargin = 0, m_backwardMargin = 0;
  bool m_isMarginRebounding = false;
  double m_offset = 0;
  ScrollerStatus m_status = kScrollerStatusStop;

  bool m_touching = false;
  double m_pressTime = 0, m_pressPos = 0, m_lastPos = 0;
  double m_lastStep = 0;  // change of the offset by the gesture's last event

  std::optional<Motion> m_motion;
  TimerAnim m_ticker;
};
