#pragma once

#include <vector>

#include "engine/Object.h"

// Time, as the game sees it: it moves once a frame, and all that is animated moves with it.
class FrameClock : public Single<FrameClock> {
 public:
  // One frame's step at the most, so that nothing fires in a burst after a stall.
  static constexpr double kLongestStep = 1000;

  // Hears every frame from the one after its making on, in the order of making.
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
  double frameRate() const { return m_frameRate; }  // the wanted one
  // Of the last whole second; 0 before that.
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
  bool m_holes = false;
};
