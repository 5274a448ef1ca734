#include "friends/InviteFriendWindow.h"

#include "data/PlayerManager.h"
#include "friends/FriendRows.h"
#include "friends/ViewEntry.h"
#include "ui/FillList.h"
#include "ui/Levels.h"
#include "ui/Looks.h"

InviteFriendWindow::InviteFriendWindow() {
  endWhenHidden();
  setLevel(Levels::kWindow);
  Image& bg = *addChild(make<Image>("Room/inviteFriend/bg.png"));
  bg.setAlign(kAlignCenter);
  swallowTouches(bg);
  bg.addChild(Looks::text("邀请好友", Looks::kTitle, Looks::kLightGold, {0, 30, 0, 0}))->setAlign(kAlignTop);

  auto* closeBtn = bg.addChild(make<Button>("Common/close.png"));
  closeBtn->setName("closeBtn");
  closeBtn->setAlign(kAlignTopRight);
  closeBtn->setPos(-24, -24);
  closeBtn->setOnAction(this, [this] { hide(); });

  const ViewEntry nobody("inviteFriendView", "noInvitedFriend");
  m_noInvitedFriend = bg.addChild(Looks::text(nobody.word("str"), 30, {nobody["r"], nobody["g"], nobody["b"]},
                                              nobody.box(), Align(nobody["align"])));
  m_noInvitedFriend->setAlign(kAlignCenter);
  m_list = ViewEntry("inviteFriendView", "inviteListView").addList(bg, {0, 20, 630, 380});
  m_list->setAlign(kAlignCenter);
  beginAt(*m_list);

  EventDispatcher::getInstance().registerEvent(FriendDataManager::s_event, this,
                                               &InviteFriendWindow::onCallBackFunc);
  friends().onRequestAllFriends();
}

void InviteFriendWindow::onCallBackFunc(FriendAction action, int) {
  switch (action) {
    case kFriendRequestByPHP:
      return friends().requestFriendsIsOnlineSocket();
    case kFriendAllOnlineFriendsBySocket:
    case kFriendOnlinesBySocket:
    case kFriendNotOnlineSocket:
    case kFriendDeleteByPHP:
      return onRequestInvitingFriends();
    default:
      return;
  }
}

void InviteFriendWindow::onRequestInvitingFriends() {
  std::vector<FriendInfo> invitable = friends().friendList();
  std::erase_if(invitable,
                [](const FriendInfo& one) { return !one.isOnline || players().getPlayerById(one.mid); });
  fillList<InviteFriendItem>(*m_list, m_noInvitedFriend, std::move(invitable));
}
