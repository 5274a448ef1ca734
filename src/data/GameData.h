#pragma once

#include "core/GameString.h"
#include "data/GameConstant.h"
#include "data/HostCalls.h"
#include "data/ItemManager.h"
#include "data/MahjongCacheData.h"
#include "data/PlayerManager.h"
#include "data/RoomData.h"

// All data that the screens share, in the order in which it is made. A new GameData resets everything.
struct GameData {
  GameData() { GameString::load("strings"); }

  GameConstant constants;
  MahjongCacheData cache;
  PlayerManager players;
  RoomData room;
  ItemManager items;
  HostListener host;
};
