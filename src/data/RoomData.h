#pragma once

#include "data/GameConfig.h"
#include "engine/Object.h"

struct TableData {
  int roomId = 0;            // of the table, at the game server
  bool isEnterRoom = false;  // the table's screen is to log in there

  int level = 0;  // of the room
  Coins di = 0;   // the base stake
  bool isPrivateRoom = false;
};

// The table that the player sits at or is about to enter.
struct RoomData : TableData, Single<RoomData> {
  void clearData() { static_cast<TableData&>(*this) = {}; }
};
