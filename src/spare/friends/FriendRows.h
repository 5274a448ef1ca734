#pragma once

#include <functional>

#include "friends/FriendDataManager.h"
#include "ui/FillList.h"

// A friend in the window's list.
class FriendListItem : public RowView {
 public:
  FriendListItem(const FriendInfo& info, int selectedMid, std::function<void(int mid)> onClick);
};

// A friend request, with buttons to ignore or accept it.
class FriendNoticeItem : public RowView {
 public:
  // `window` shows the loading popup while a notice is being deleted.
  FriendNoticeItem(const FriendNoticeInfo& notice, DrawingBase* window);
};

// A friend who can be invited to the player's table.
class InviteFriendItem : public RowView {
 public:
  static constexpr double kWidth = 610, kHeight = 110;
  explicit InviteFriendItem(const FriendInfo& info);

 private:
  void onInviteClick();
  void onCallingFunc(FriendAction action, int mid);

  FriendInfo m_info;
  Button* m_inviteBtn;
  ButtonCooldown* m_cooldown;
};
