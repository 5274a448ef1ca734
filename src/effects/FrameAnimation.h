#pragma once

#include "effects/Frames.h"
#include "ui/Image.h"

// Layers of frames that switch on one tick, as their schedule says. It closes itself with its last tick.
class FrameAnimation : public Node {
 public:
  static constexpr int kHidden = -1;

  // The frames `from` to `to` in turn, each for `ticks`, and that `times` over.
  struct Run {
    int from, to, ticks, times;
  };
  struct Layer {
    FrameRange frames;
    int level;
    std::vector<Run> runs;  // from the first tick on; after them the layer is hidden
    Align align = kAlignTopLeft;
    Point offset{};
    std::optional<Point> size{};  // else that of its frames
  };
  struct Schedule {
    const char* name;
    double period;  // milliseconds
    int lastTick;
    Point size;
    std::vector<Layer> layers;
  };

  // The schedule outlives the animation. Nothing shows before the first tick.
  FrameAnimation(const Schedule& schedule, Point pos);

  void play();  // a second call does nothing

 private:
  void show(int tick);

  const Schedule& m_schedule;
  std::vector<Images*> m_layers;  // beside the schedule's
  TimerAnim m_timer;
};
