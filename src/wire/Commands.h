#pragma once
#include <string>

// What a packet is about: the command number in its header.
enum GameCommand : int {
#define COMMAND(name, number) name = number,
#include "wire/commands.inc"
};

// The name of a command, or its number as text when it has none.
std::string commandName(int command);
// The number as text, such as "0x101".
std::string commandNumber(int command);

// Whether the client, or a server, may send this command.
bool isClientCommand(int command);
bool isServerCommand(int command);

// The kinds of friend messages. All of them are sent as FRIEND_CMD_FORWARD.
enum FriendCommand : int {
  FRIEND_CMD_ADD_FRI = 1,
  FRIEND_CMD_ADD_FRI_RET,
  FRIEND_CMD_ADD_FRI_RET_RET,
  FRIEND_CMD_DEL_FRI,
  FRIEND_CMD_DEL_FRI_RET,
  FRIEND_CMD_DEL_FRI_RET_RET,
  FRIEND_CMD_UID_FRIEND_IS_ONLINE,
  FRIEND_CMD_UID_All_ONLINE_FRIEND_LIST,
  FRIEND_CMD_INVITE_OTHER_IP,
  FRIEND_CMD_TRACK_IP,
  FRIEND_CMD_INVITE_OTHER_RET2,
  FRIEND_CMD_LOGIN,
  FRIEND_CMD_LOGOUT,
};

// Values of server::UpdateInfo::curType and server::TaskPush::subCmd.
constexpr int HALL_SERVER_UPDATE_MONEY = 1;
constexpr int SERVER_SUB_COMMAND_TASK_COMPLITE = 1;
