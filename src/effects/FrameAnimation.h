#pragma once

#include "effects/Frames.h"
#include "ui/Image.h"

// Layers of pictures that change on a common tick, as the timeline says. It closes itself at the last tick.
class FrameAnimation : public Node {
 public:
  static constexpr int kHidden = -1;

  // Shows the frames `from` to `to`, each for `ticks` ticks, and all of that `times` times.
  struct Run {
    int from, to, ticks, times;
  };
  struct Layer {
    FrameRange frames;
    int level;
    std::vector<Run> runs;  // from the first tick on; after them the layer is hidden
    Align align = kAlignTopLeft;
    Point offset{};
    std::optional<Point> size{};  // without it, the size of the frames
  };
  struct Timeline {
    const char* name;
    double period;  // milliseconds
    int lastTick;
    Point size;
    std::vector<Layer> layers;
  };

  // The timeline must outlive the animation. Nothing shows before the first tick.
  FrameAnimation(const Timeline& timeline, Point pos);

  void play();  // a second call does nothing

 private:
  void show(int tick);

  const Timeline& m_timeline;
  std::vector<Images*> m_layers;  // in the order of the timeline's layers
  TimerAnim m_timer;
};
