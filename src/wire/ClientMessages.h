#pragma once
#include <variant>

#include "wire/FriendMessages.h"
#include "wire/Packet.h"

// The messages that the client sends to the game server.
namespace client {

// In the lobby.

struct Login {
  static constexpr int command = HALL_CLIENT_COMMAND_LOGIN;
  int uid = 0, param = 0, api = 0;
  std::string ver, userName;
  void fields(Io& io) {
    io.i32("uid", uid).i16("param", param).i32("api", api).text("ver", ver).text("userName", userName);
  }
};

// Asks for a table of a room level.
struct JoinGame2 {
  static constexpr int command = HALL_CLIENT_COMMAND_JOIN_GAME2;
  int level = 0;
  int64_t money = 0;
  int type = 0;
  void fields(Io& io) {
    int zero = 0;
    io.i16("level", level).i32("money", money).i32("zero", zero).i16("type", type);
  }
};

// Asks how many play at these room levels.
struct RoomLeverNum {
  static constexpr int command = HALL_CLIENT_GET_ROOM_LEVER_NUM;
  std::vector<int> levels;
  void fields(Io& io) { io.shorts("levels", Io::I16, levels); }
};

// At a table.

struct LoginRoom {
  static constexpr int command = CLIENT_COMMAND_LOGIN;
  int roomid = 0, mid = 0;
  std::string key;       // the login key
  std::string userInfo;  // the player's profile as JSON, for the other players
  int api = 0;
  std::string version;
  void fields(Io& io) {
    int limitsHours = 1;
    io.i32("roomid", roomid).i32("mid", mid).secret("key", key).text("userInfo", userInfo).i32("api", api);
    io.i32("limitsHours", limitsHours).text("version", version);
  }
};

using Ready = BareMessage<CLIENT_COMMAND_READY>;

struct OutCard {
  static constexpr int command = CLIENT_COMMAND_OUTCARD;
  int card = 0, isTing = 0;
  void fields(Io& io) { io.u8("card", card).i16("isTing", isTing); }
};

struct TakeOperation {
  static constexpr int command = CLIENT_COMMAND_TAKE_OPERATION;
  int operatorValue = 0;  // 0: pass
  int cardValue = 0;
  void fields(Io& io) { io.i32("operatorValue", operatorValue).u8("cardValue", cardValue); }
};

struct RequestAi {
  static constexpr int command = CLIENT_COMMAND_REQUEST_AI;
  int type = 0;  // 1: the server plays for the player, 0: he takes over again
  void fields(Io& io) { io.i32("type", type); }
};

struct SelectQue {
  static constexpr int command = CLIENT_COMMAND_SELECT_QUE;
  int que = 0;
  void fields(Io& io) { io.u8("que", que); }
};

struct SwapCard {
  static constexpr int command = CLIENT_COMMAND_SWAP_CARD;
  std::vector<int> swapCardList;
  void fields(Io& io) { io.bytes("swapCardList", Io::U8, swapCardList); }
};

struct UserChat {
  static constexpr int command = CLIENT_COMMAND_USER_CHAT;
  std::string msg;
  void fields(Io& io) { io.text("msg", msg); }
};

struct SendFace {
  static constexpr int command = CLIENT_COMMAND_SEND_FACE;
  int faceType = 0;
  void fields(Io& io) { io.i32("faceType", faceType); }
};

struct GetNewMoney {
  static constexpr int command = CLIENT_COMMAND_GET_NEW_MONEY;
  int mid = 0;
  void fields(Io& io) { io.i32("mid", mid); }
};

struct ChangeTable {
  static constexpr int command = CLIENT_COMMAND_REQ_LOGOUT;
  int mid = 0;
  void fields(Io& io) { io.i32("mid", mid); }
};

struct VipKickPlayer {
  static constexpr int command = CLIENT_COMMAND_VIP_KICK_PLAYER;
  int mid = 0;
  std::string msg;
  void fields(Io& io) { io.i32("mid", mid).text("msg", msg); }
};

// Private rooms.

struct CreatePrivateRoom {
  static constexpr int command = CMD_CLIENT_CREATE_ROOM2;
  int64_t curDi = 0;  // base stake
  int curTime = 0;    // seconds for a turn
  int mahjongCode = 0, isDingque = 0;
  std::string roomName, password;
  int isXlch = 0, isHsz = 0;
  void fields(Io& io) {
    io.i32("curDi", curDi).i32("curTime", curTime).u8("mahjongCode", mahjongCode).u8("isDingque", isDingque);
    io.text("roomName", roomName).secret("password", password).i32("isXlch", isXlch).i32("isHsz", isHsz);
  }
};

struct EnterPrivateRoom {
  static constexpr int command = CMD_CLIENT_ENTER_PRIVATE_ROOM;
  int roomid = 0;
  std::string password;
  void fields(Io& io) { io.i32("roomid", roomid).secret("password", password); }
};

}  // namespace client

// The fields of a client's command; std::monostate for a command without fields. Code that makes or reads a
// ClientCmdParam compiles slowly, so most code uses the message structs.
using ClientCmdParam = std::variant<std::monostate
#define CLIENT_MESSAGE(name, ...) __VA_OPT__(, client::__VA_ARGS__)
#include "wire/commands.inc"
                                    >;

ClientCmdParam readClientMessage(const Packet& packet);
