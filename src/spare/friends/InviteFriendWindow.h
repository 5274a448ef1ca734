#pragma once

#include "dialogs/CustomNode.h"
#include "friends/FriendDataManager.h"
#include "ui/TableView.h"

// Shown at a table: lists friends who are online but not at this table, each with an invite button.
class InviteFriendWindow : public CustomNode {
 public:
  InviteFriendWindow();

 private:
  void onCallBackFunc(FriendAction action, int mid);
  void onServerMsg(ServerMsg message);
  void onRequestInvitingFriends();

  ListView* m_list;
  std::vector<FriendInfo> m_listed;
};
