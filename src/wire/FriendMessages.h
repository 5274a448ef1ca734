#pragma once
#include "wire/Commands.h"
#include "wire/Io.h"

// All friend messages have the same command, in both directions. `secondcmd`, a FriendCommand, is their kind;
// each kind has its own fields, in its own order.
namespace server {

struct FriendMessage {
  static constexpr int command = FRIEND_CMD_FORWARD;
  int myId = 0, secondcmd = 0;
  int friendId = 0;
  std::string friendName, myName;
  int result = 0;           // 0: yes, such as accepted or online
  std::vector<int> online;  // ids of the friends who are online
  std::string ipStr;        // a friend's table; he is at none if server_type is below 0 or roomID is 0
  int port = 0, serverID = 0, roomID = 0, roomCount = 0, roomType = 0;
  int64_t roomDi = 0;
  int server_type = 0, server_level = 0;
  void fields(Io& io);
};

}  // namespace server

namespace client {

struct FriendMessage {
  static constexpr int command = FRIEND_CMD_FORWARD;
  int secondcmd = 0;
  int userId = 0, friendId = 0;
  std::string userName, friendName;
  int result = 0;
  std::string ownsitemid;  // Player::sitemid; like `api`, sent only in a friend request
  int api = 0;
  std::string ipStr;  // the table that the friend is invited to
  int port = 0, serverID = 0, roomID = 0, roomType = 0;
  int64_t roomDi = 0;
  int server_type = 0, server_level = 0;
  void fields(Io& io);
};

}  // namespace client
