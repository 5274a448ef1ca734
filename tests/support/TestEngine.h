#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

#include "core/Framework.h"
#include "core/System.h"
#include "engine/FrameClock.h"
#include "support/Scratch.h"

// Runs the engine for a test, without a window and without waiting. A frame is a sixtieth of a second.
class TestEngine : public StageProgram {
 public:
  // `share` is the folder of the game's data; by default the one beside the program.
  explicit TestEngine(int width = 1280, int height = 800, const std::string& platform = "desktop",
                      const std::string& share = "", bool asyncLoading = false)
      : app(options(width, height, platform, share, asyncLoading)) {}

  void frames(int count) {
    for (int i = 0; i < count; ++i) app.frame(*this);
  }
  void pass(double ms) {
    for (const double end = FrameClock::getInstance().now() + ms; FrameClock::getInstance().now() < end;)
      frames(1);
  }
  // Taps at a place in layout units, with a frame between press and release.
  void touch(double x, double y) {
    const double scale = System::getLayoutScale();
    finger(kFingerDown, x * scale, y * scale);
    frames(1);
    finger(kFingerUp, x * scale, y * scale);
    frames(1);
  }

  void load() override {}
  void key(Key) override {}
  void onError(const std::string& text) override { ADD_FAILURE() << text; }

  const ScratchFolder scratch{"mahjong-test"};
  App app;
  Framework framework;

 private:
  Options options(int width, int height, const std::string& platform, const std::string& share,
                  bool asyncLoading) const {
    Options options;
    options.asyncLoading = asyncLoading;
    options.share = share;
    options.width = width, options.height = height;
    options.headless = options.stepped = true;
    options.platform = platform;
    options.data = scratch.path;
    std::filesystem::create_directories(options.data);
    return options;
  }
};
