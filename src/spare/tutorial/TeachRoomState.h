#pragma once

#include "table/SingleRoomState.h"

// The tutorial's table. As in single-player, nothing that happens there reaches the account.
class TeachRoomState : public SingleRoomState {
 public:
  static void enter();

  void pause() override;

 protected:
  Own<GameController> makeController() override;
};
