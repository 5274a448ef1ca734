#pragma once

#include "engine/Object.h"

// What the game does while the player is elsewhere: the music waits, a table is soon given up, and
// much later the game ends. Only the television knows of it.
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
