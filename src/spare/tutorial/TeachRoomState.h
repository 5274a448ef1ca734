#pragma once

#include "table/SingleRoomState.h"

// The tutorial's table. As in single-player, wins and losses don't change the player's account.
class TeachRoomState : public SingleRoomState {
 public:
  static void enter();

  void pause() override;

 protected:
  Own<GameController> makeController() override;
};
