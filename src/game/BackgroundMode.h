#pragma once

#include "engine/Object.h"

// What the game does in the background: it pauses the music, leaves a table after kTableTimeout and exits
// after kGameTimeout. On a desktop it does nothing.
class BackgroundMode : public Object {
 public:
  static constexpr int kTableTimeout = 20 * 1000, kGameTimeout = 30 * 60 * 1000;  // milliseconds

  BackgroundMode();
  ~BackgroundMode() override;
  void pause();
  void resume();

 private:
  void onTimeout(int id);
};
