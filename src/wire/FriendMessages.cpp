#include "wire/FriendMessages.h"

void server::FriendMessage::fields(Io& io) {
  io.i32("myId", myId).i16("secondcmd", secondcmd);
  switch (secondcmd) {
    case FRIEND_CMD_ADD_FRI:
      io.i32("friendId", friendId).text("friendName", friendName).text("myName", myName);
      break;
    case FRIEND_CMD_ADD_FRI_RET:
    case FRIEND_CMD_DEL_FRI_RET:
    case FRIEND_CMD_INVITE_OTHER_RET2:
      io.i32("friendId", friendId)
          .text("myName", myName)
          .text("friendName", friendName)
          .i16("result", result);
      break;
    case FRIEND_CMD_ADD_FRI_RET_RET:
    case FRIEND_CMD_DEL_FRI_RET_RET:
      io.i32("friendId", friendId)
          .text("friendName", friendName)
          .text("myName", myName)
          .i16("result", result);
      break;
    case FRIEND_CMD_UID_FRIEND_IS_ONLINE:
      io.i32("friendId", friendId).i16("result", result);
      break;
    case FRIEND_CMD_UID_All_ONLINE_FRIEND_LIST:
      io.ints("online", Io::I32, online);
      break;
    case FRIEND_CMD_INVITE_OTHER_IP:
      io.i32("friendId", friendId).text("friendName", friendName).text("myName", myName).text("ipStr", ipStr);
      io.i32("port", port).i32("serverID", serverID).i32("roomID", roomID).i32("roomType", roomType);
      io.i32("roomDi", roomDi).i32("server_type", server_type).i32("server_level", server_level);
      break;
    case FRIEND_CMD_TRACK_IP:
      io.i32("friendId", friendId)
          .text("ipStr", ipStr)
          .i32("port", port)
          .i32("sid", serverID)
          .i32("tid", roomID);
      io.i32("roomCount", roomCount).i32("server_type", server_type).i32("server_level", server_level);
      break;
    case FRIEND_CMD_LOGIN:
    case FRIEND_CMD_LOGOUT:
      io.i32("player", friendId).text("playerName", friendName);
      break;
  }
}

void client::FriendMessage::fields(Io& io) {
  int unused = -1;
  io.i32("unused", unused).i16("secondcmd", secondcmd);
  switch (secondcmd) {
    case FRIEND_CMD_ADD_FRI:
      io.i32("userId", userId)
          .i32("friendId", friendId)
          .text("userName", userName)
          .text("friendName", friendName);
      io.secret("ownsitemid", ownsitemid).i32("api", api);
      break;
    case FRIEND_CMD_ADD_FRI_RET:
      io.i32("friendId", friendId)
          .i32("userId", userId)
          .text("friendName", friendName)
          .text("userName", userName);
      io.i32("result", result);
      break;
    case FRIEND_CMD_DEL_FRI:
      io.i32("userId", userId)
          .i32("friendId", friendId)
          .text("userName", userName)
          .text("friendName", friendName);
      break;
    case FRIEND_CMD_UID_FRIEND_IS_ONLINE:
    case FRIEND_CMD_TRACK_IP:
      io.i32("userId", userId).i32("friendId", friendId);
      break;
    case FRIEND_CMD_UID_All_ONLINE_FRIEND_LIST:
      io.i32("userId", userId);
      break;
    case FRIEND_CMD_INVITE_OTHER_IP:
      io.i32("userId", userId)
          .i32("friendId", friendId)
          .text("userName", userName)
          .text("friendName", friendName);
      io.text("ipStr", ipStr).i32("port", port).i32("serverID", serverID).i32("roomID", roomID);
      io.i32("roomType", roomType).i32("roomDi", roomDi).i32("server_type", server_type);
      io.i32("server_level", server_level);
      break;
    case FRIEND_CMD_INVITE_OTHER_RET2:
      io.i32("friendId", friendId)
          .i32("userId", userId)
          .text("friendName", friendName)
          .text("userName", userName);
      io.i16("result", result);
      break;
  }
}
