#pragma once

#include "engine/Object.h"

// What the game does while the player is elsewhere: the music waits, a table is given up after 20 seconds,
// and after half an hour the game ends. Only the television knows of it.
class Background : public Object {
 public:
  Background();
  ~Background() override;
  void pause();
  void resume();

 private:
  void onTimeout(int id);
};
