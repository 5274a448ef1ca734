#pragma once

#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <vector>

#include "core/Framework.h"
#include "engine/Canvas.h"
#include "engine/CommandLine.h"
#include "engine/FrameClock.h"

// Handles --help, the only switch of a bench: prints `usage` and ends the program.
inline void explain(int argc, char** argv, const std::string& usage) {
  try {
    readSwitches(argc, argv, usage, {});
  } catch (const UsageError& error) {
    std::fprintf(stderr, "%s\n", error.what());
    std::exit(2);
  }
}

// The game's screen without a window, to measure its frames.
struct Screen {
  static Options options() {
    Options options;
    options.headless = options.stepped = true;
    options.data = (std::filesystem::temp_directory_path() / "mahjong-bench").string();
    return options;
  }

  App app{options()};
  Framework framework;
  Canvas& canvas = Canvas::getInstance();

  void frame() {
    FrameClock::getInstance().advance(1000.0 / 60);
    canvas.begin();
    framework.stage.draw(canvas);
    canvas.submit();
    canvas.show();
  }
};

// Processor time of this thread only, not of other programs or of the threads for pictures and sound.
inline double millisecondsWorked() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

template <class Work>
double milliseconds(Work work) {
  const double begun = millisecondsWorked();
  work();
  return millisecondsWorked() - begun;
}

// Returns a percentile of the frames' times: a `share` of 0.5 gives the median.
inline double below(double share, std::vector<double> frames) {
  std::sort(frames.begin(), frames.end());
  return frames[size_t(share * double(frames.size() - 1))];
}

// The memory that this process uses now.
inline double megabytes() {
  std::ifstream statm("/proc/self/statm");
  long total, resident;
  statm >> total >> resident;
  return resident * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}
