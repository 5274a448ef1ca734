#include "friends/InviteFriendWindow.h"

#include <algorithm>
#include <functional>

#include "data/PlayerManager.h"
#include "friends/FriendRows.h"
#include "friends/ViewEntry.h"
#include "net/SocketManager.h"
#include "ui/Levels.h"
#include "ui/Looks.h"

namespace {
bool canBeInvited(const FriendInfo& one) {
  return one.isOnline && !players().getPlayerById(one.mid);
}
}  // namespace

InviteFriendWindow::InviteFriendWindow() {
  endWhenHidden();
  setLevel(Levels::kWindow);
  Image& bg = *addChild(make<Image>("Room/inviteFriend/bg.png"));
  bg.setAlign(kAlignCenter);
  swallowTouches(bg);
  bg.addChild(Looks::text("邀请好友", Looks::kTitleSize, Looks::kLightGold, {0, 30, 0, 0}))
      ->setAlign(kAlignTop);

  auto* closeBtn = bg.addChild(make<Button>("Common/close.png"));
  closeBtn->setName("closeBtn");
  closeBtn->setAlign(kAlignTopRight);
  closeBtn->setPos(-24, -24);
  closeBtn->setOnAction(this, [this] { hide(); });

  const ViewEntry nobody("inviteFriendView", "noInvitedFriend");
  m_list = ViewEntry("inviteFriendView", "inviteListView").addList(bg, {0, 20, 630, 380});
  m_list->setAlign(kAlignCenter);
  m_list->note = bg.addChild(Looks::text(nobody.word("str"), 30, {nobody["r"], nobody["g"], nobody["b"]},
                                         nobody.box(), Align(nobody["align"])));
  m_list->note->setAlign(kAlignCenter);
  beginAt(*m_list);

  EventDispatcher& events = EventDispatcher::getInstance();
  events.registerEvent(FriendDataManager::s_event, this, &InviteFriendWindow::onCallBackFunc);
  events.registerEvent(SocketManager::s_serverMsg, this, &InviteFriendWindow::onServerMsg);
  awaitRows(*m_list, [] { friends().onRequestAllFriends(); });
}

void InviteFriendWindow::onCallBackFunc(FriendAction action, int) {
  if (action == kFriendRequestByPHP) friends().requestFriendsIsOnlineSocket();
  if (action == kFriendRequestFailed) failRows(*m_list);
  if (action == kFriendAllOnlineFriendsBySocket && friends().knowsFriends()) onRequestInvitingFriends();
}

// Any message may change who can be invited: friends come online, go offline, join this table or leave it.
void InviteFriendWindow::onServerMsg(ServerMsg) {
  if (isFilled(*m_list) && std::ranges::count_if(friends().friendList(), canBeInvited) != m_list->getCount())
    onRequestInvitingFriends();
}

void InviteFriendWindow::onRequestInvitingFriends() {
  std::vector<FriendInfo> invitable = friends().friendList();
  std::erase_if(invitable, std::not_fn(canBeInvited));
  refillList<InviteFriendItem>(*m_list, m_listed, std::move(invitable), &FriendInfo::mid);
}
