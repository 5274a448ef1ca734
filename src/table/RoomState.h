#pragma once

#include "core/GameController.h"
#include "wire/LobbyMessages.h"

// The state of the game while the player is at a table.
class RoomState : public GameState {
 public:
  // Opens the table that the game server has named.
  static void enter(const RoomAddr& table);

  bool load() override;
  void onBack() override;
};
