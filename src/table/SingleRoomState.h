#pragma once

#include <optional>

#include "table/RoomState.h"

// The table of single-player. While it lasts the own player is a made-up one without a connection, so nothing
// that he wins or loses reaches his account.
class SingleRoomState : public RoomState {
 public:
  // With it every visit has the same robots and walls.
  static inline std::optional<unsigned> s_seed;

  bool load() override;

 protected:
  void onClose() override;
  virtual Own<GameController> makeController();
  void putBackOwnRecord();
};
