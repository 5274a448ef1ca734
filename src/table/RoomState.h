#pragma once

#include "core/GameController.h"
#include "wire/LobbyMessages.h"

// The table.
class RoomState : public GameState {
 public:
  // Leads to the table that the game server has named.
  static void enter(const RoomAddr& table);

  bool load() override;
  void onBack() override;
};
