#pragma once

#include "engine/Object.h"

// What the game does in the background: it pauses the music, leaves a table after kTableTime and exits after
// kGameTime. On a desktop it does nothing.
class Background : public Object {
 public:
  static constexpr int kTableTime = 20 * 1000, kGameTime = 30 * 60 * 1000;  // milliseconds

  Background();
  ~Background() override;
  void pause();
  void resume();

 private:
  void onTimeout(int id);
};
