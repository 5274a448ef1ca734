#pragma once

#include "data/GameConfig.h"
#include "engine/Object.h"

// The table that the player sits at or is about to enter.
struct RoomData : Single<RoomData> {
  int level = 0;  // of the room
  Coins di = 0;   // the base stake
  bool isPrivateRoom = false;
};
