#pragma once

#include <vector>

#include "engine/Object.h"

// The game's time. It advances once a frame, and everything animated follows it.
class FrameClock : public Single<FrameClock> {
 public:
  // The longest step of a frame in milliseconds, so that timers do not fire in a burst after a stall.
  static constexpr double kLongestStep = 1000;

  // Each advance() calls onFrame() of the listeners that were made before it, the oldest first.
  class Listener {
   public:
    Listener();
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;
    virtual ~Listener();
    virtual void onFrame(double ms) = 0;

   private:
    friend class FrameClock;
    size_t m_place;
    bool m_isNew = true;
  };

  // Milliseconds since the start.
  double now() const { return m_now; }
  long frame() const { return m_frame; }
  double frameRate() const { return m_frameRate; }  // the target
  // Frames per second, measured over the last second; 0 during the first one.
  double measuredRate() const { return m_measuredRate; }

  void advance(double ms);
  void setFrameRate(double fps) { m_frameRate = fps; }

 private:
  void measure(double ms);

  double m_now = 0;
  double m_frameRate = 60, m_measuredRate = 0;
  long m_frame = 0;
  double m_measuredTime = 0;
  int m_measuredFrames = 0;
  std::vector<Listener*> m_listeners;
  bool m_hasGaps = false;
};
