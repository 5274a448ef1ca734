#pragma once

#include "dialogs/CustomNode.h"
#include "friends/FriendDataManager.h"
#include "ui/TableView.h"

// At a table: the friends who are online and not there, each with a button that invites him.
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
