#pragma once

#include "wire/ServerMessages.h"

class RoomController;

// Handles the server's refusals, kicks and notices at a table. Their banners and dialogs stay after the table
// has closed.
class RoomNotices {
 public:
  static constexpr const char* kEntryFailed = "非常抱歉，进入房间失败。请检查网络连接后再次进入房间。";

  explicit RoomNotices(RoomController& room) : m_room(room) {}

  // Returns false for any other message.
  bool handleMessage(const ServerMsg& msg);

 private:
  void loginError(const server::LoginRoomErr& error);
  void otherError(const server::OtherErr& error);
  void changeTable(const server::ChangeTable& answer);
  void serverVIPKickoutPlayer(const server::VipKickPlayer& kick);
  void kickoutRoom(const server::KickOut&);
  void fcmNotify(const server::FcmNotify& notice);
  bool handleCancelledLoss(const ServerMsg& msg) const;

  RoomController& m_room;
};
