#pragma once

#include <optional>

#include "table/RoomState.h"

// The table of single-player. Meanwhile myself() is a made-up player without a connection, so that wins and
// losses do not reach the real account.
class SingleRoomState : public RoomState {
 public:
  // If it is set, every visit has the same robots and walls.
  static inline std::optional<unsigned> s_seed;

  bool load() override;

 protected:
  void onClose() override;
  virtual Own<GameController> makeController();
  void putBackOwnRecord();
};
