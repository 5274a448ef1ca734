#pragma once

#include <string>

#include "data/GameConfig.h"
#include "engine/Object.h"

struct RoomAddr;
namespace server {
struct LevelAndName;
}

// The table's data that stay the same from hand to hand. Times are in seconds.
struct TableData {
  std::string roomIp;
  int roomPort = 0;
  int roomId = 0;            // the table's id at the game server
  bool isEnterRoom = false;  // the table's screen must log in to the table

  Coins tai = 0;
  Coins di = 0;  // the base stake
  int totalQuan = 0;
  int outCardTimeLimit = 0;  // for a discard
  int operationTime = 0;     // for a claim
  int kickTime = 10;         // for the last player to get ready

  int level = 0;  // of the room
  int tabletype = 0, tableid = 0;
  std::string changname;
  int fan = 0;
  bool diQue = false;  // each player gives up one suit
  int playType = 0;
  bool isXueLiu = false;  // blood flow: winners play on
  bool isSwapCard = false;
  int wanfa = 0;
  bool isPrivateRoom = false;
};

// Another player's table, from an invitation.
struct ChangeRoomData {
  std::string ip;
  int port = 0, roomId = 0, roomType = 0;
  Coins roomDi = 0;
  int server_type = 0, server_level = 0;
};

// The table that the player sits at or is about to enter.
struct RoomData : TableData, Single<RoomData> {
  void clearData() { static_cast<TableData&>(*this) = {}; }

  void setRoomAddr(const RoomAddr& table);
  void parseNameAndLevel(const server::LevelAndName& info);
  void setChangeRoomData(const ChangeRoomData& table);

  // Saves a private room's stake, because the server does not send it to a player who returns.
  void setPrivateRoomInfo(Coins stake);
  static Coins getLastPrivateRoomInfo();
};

inline RoomData& roomData() {
  return RoomData::getInstance();
}
