#pragma once

#include <optional>

#include "table/RoomState.h"

// The single-player table. While it is open, myself() has a made-up id. The player's real record is put back
// afterwards, so wins and losses do not reach the account.
class SingleRoomState : public RoomState {
 public:
  // If it is set, every visit has the same robots and walls.
  static inline std::optional<unsigned> s_seed;

  bool load() override;

 protected:
  void onClose() override;
  virtual Own<GameController> makeController();
  void restoreRealPlayer();
};
