#pragma once

#include <vector>

#include "core/Constants.h"
#include "core/Counted.h"
#include "engine/FrameClock.h"
#include "engine/Object.h"

// A number that moves from a start to an end over a duration, once, over and over, or back and forth. Its
// event at the end of each pass is the game's only timer. It may be deleted at any time, also from its own
// event.
class AnimBase : public Object, public Counted<AnimBase>, private FrameClock::Listener {
 public:
  // Milliseconds; a delay below 0 counts as none. While it waits, the value stands at its start.
  AnimBase(AnimType type, double startValue, double endValue, double duration, double delay = 0);

  // Gets the number of passes that ended before this one. At most one event a frame; nothing is made up for
  // after a stall.
  void setEvent(const Object* owner, std::function<void(int passes)> func) {
    m_event = {owner, std::move(func)};
  }

  virtual double getCurValue() const;
  AnimType type() const { return m_type; }

 private:
  void onFrame(double ms) override;
  double part() const;  // of the way, 0 to 1

  AnimType m_type;
  double m_start, m_end, m_duration, m_delay;
  double m_elapsed = 0;
  int m_passes = 0;
  bool m_over = false;
  Handler<void(int)> m_event;
};

using AnimDouble = AnimBase;

class AnimInt : public AnimBase {
 public:
  using AnimBase::AnimBase;
  double getCurValue() const override { return double((long long)(AnimBase::getCurValue())); }
};

// Runs over the entries of a list: start and end are places in it, from 0, and the value is the entry there.
class AnimIndex : public AnimInt {
 public:
  AnimIndex(AnimType type, double startValue, double endValue, double duration, std::vector<double> res,
            double delay = 0)
      : AnimInt(type, startValue, endValue, duration, delay), m_res(std::move(res)) {}
  double getCurValue() const override;

 private:
  std::vector<double> m_res;
};

// A timer is an animated value that nothing reads. Resetting it cancels it.
using TimerAnim = Own<AnimBase>;
TimerAnim callAfter(double ms, const Object* owner, std::function<void()> func);
TimerAnim callEvery(double ms, const Object* owner, std::function<void(int passes)> func);
// Once in each frame from the next one on.
TimerAnim callEachFrame(const Object* owner, std::function<void(int passes)> func);
