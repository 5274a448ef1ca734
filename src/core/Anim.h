#pragma once

#include <vector>

#include "core/Constants.h"
#include "core/Counted.h"
#include "engine/FrameClock.h"
#include "engine/Object.h"

// A number that moves from a start to an end over a duration: once, repeatedly, or back and forth. Timers use
// its event, which is called at the end of each pass. The event may delete the object.
class AnimBase : public Object, public Counted<AnimBase>, private FrameClock::Listener {
 public:
  // Times in milliseconds; a negative delay counts as 0. During the delay the value is startValue.
  AnimBase(AnimType type, double startValue, double endValue, double duration, double delay = 0);

  // `func` is called at the end of each pass with the number of passes before it. Several passes that end in
  // one frame count as one.
  void setEvent(const Object* owner, std::function<void(int passes)> func) {
    m_event = {owner, std::move(func)};
  }

  virtual double getCurValue() const;
  AnimType type() const { return m_type; }

 private:
  void onFrame(double ms) override;
  double progress() const;  // how far from m_start to m_end, 0 to 1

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

// Steps through a list: startValue and endValue are indices into it, and getCurValue() returns the entry.
class AnimIndex : public AnimInt {
 public:
  AnimIndex(AnimType type, double startValue, double endValue, double duration, std::vector<double> res,
            double delay = 0)
      : AnimInt(type, startValue, endValue, duration, delay), m_res(std::move(res)) {}
  double getCurValue() const override;

 private:
  std::vector<double> m_res;
};

// A timer is an AnimBase whose value nobody reads. reset() cancels it.
using TimerAnim = Own<AnimBase>;
TimerAnim callAfter(double ms, const Object* owner, std::function<void()> func);
TimerAnim callEvery(double ms, const Object* owner, std::function<void(int passes)> func);
// Calls `func` once a frame, from the next frame on.
TimerAnim callEachFrame(const Object* owner, std::function<void(int passes)> func);
