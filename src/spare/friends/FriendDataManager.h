#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/EventDispatcher.h"
#include "core/Socket.h"
#include "data/RoomData.h"
#include "friends/ButtonCooldown.h"
#include "friends/FriendQuestions.h"
#include "hub/Services.h"
#include "wire/ClientMessages.h"
#include "wire/ServerMessages.h"

struct FriendInfo {
  int mid = 0;
  std::string name;
  Coins money = 0;
  long long sex = kSexMan;
  std::string smallImg, bigImg;  // web addresses
  bool isOnline = false;
};

struct FriendDetailInfo : FriendInfo {
  Coins talvocoin = 0;
  long long level = 0, vip = 0;
  std::string sitemid;
  std::string jushu, shenglv;  // texts: the games played and the win rate
};

// An unanswered friend request.
struct FriendNoticeInfo {
  int mid = 0;
  std::string name, type, action, notice_key, smallImg;
  bool operator==(const FriendNoticeInfo&) const = default;
};

enum FriendAction {
  kFriendRequestByPHP,   // the list of friends has arrived
  kFriendRequestFailed,  // the list could not be fetched
  kNoticeRequestFailed,  // the notices could not be fetched
  kFriendAllOnlineFriendsBySocket,
  kRequestFriendNoticeNumByPHP,  // the notices or their count have changed
  // About one friend:
  kFriendDetailByPHP,  // his details have arrived or could not be fetched
  kFriendOnlinesBySocket,
  kFriendNotOnlineSocket,
  kFriendAddSuccessBySocket,
  kFriendDeleteByPHP,
  kInvitingResultNoLine,
};

// The player's friends: what the web API knows of them (FriendDataManager.cpp), and the messages to and from
// them through the game server (FriendSocket.cpp). It is made when the first window needs it. Until then, the
// game ignores messages from friends.
class FriendDataManager : public Object, public Single<FriendDataManager> {
 public:
  // The int is the friend's id, or 0 if the action is not about one friend.
  inline static const auto s_event = EventDispatcher::getUserEvent<FriendAction, int>();

  // Takes the player from any screen to a friend's table. It is never called during a hand.
  using GoToTableCallback = std::function<void(const ChangeRoomData& table)>;
  explicit FriendDataManager(GoToTableCallback goToTable);

  // -- What is known. Each new list is sorted: friends who are online first, then by coins.
  const std::vector<FriendInfo>& friendList() { return cache().friends; }
  bool knowsFriends() { return cache().hasList; }
  const FriendInfo* selectFriendByMid(int mid);
  const FriendDetailInfo* selectFriendDetailByMid(int mid);
  bool isFetchingDetail(int mid) const;
  bool isFull() { return std::ssize(friendList()) >= kMaxFriendNum; }
  const std::vector<FriendNoticeInfo>& notices() { return cache().notices; }
  bool knowsNotices() { return cache().hasNotices; }
  long long noticeCount() { return cache().noticeCount; }
  ButtonCooldown::Times& inviteTime() { return cache().inviteTime; }
  ButtonCooldown::Times& addTime() { return cache().addTime; }

  // -- The web API. `done` is called with the answer.
  void onRequestAllFriends();
  void onRequestPerFriendInformation(int mid);
  void OnFriendNoticeNumRequest();
  void OnUpdateFriendNotice(Servers::ReplyCallback done = {});
  void OnDeleteFriendNotice(const std::string& notice_key, Servers::ReplyCallback done);

  // -- The game server. The banner shows results and failures, except for requests that ask who is online.
  void addFriendSocket(int mid);
  enum Answer { kYes = 0, kNo = -1, kInHand = -2, kNotOnline = -3, kNotSupported = -4 };
  void addFriendToServer(int friendId, const std::string& friendName, Answer result);
  // Shows a loading popup on `window` until the result arrives.
  void deleteFriendSocket(DrawingBase& window, int mid, const std::string& name);
  void requestFriendsIsOnlineSocket();
  void requestIsOnlineByMidSocket(int mid);
  void trackFriendSocket(int mid);
  void inviteFriendByIdSocket(int mid, const std::string& name);

 private:
  using Message = server::FriendMessage;

  // What is known about the friends of one account.
  struct Cache {
    int owner = 0;
    bool hasList = false, hasNotices = false;  // true once they have arrived, even if there are none
    std::vector<FriendInfo> friends;
    std::map<int, FriendDetailInfo> details;
    std::vector<FriendNoticeInfo> notices;
    long long noticeCount = 0;
    std::set<int> asked, accepted;  // ids of players asked, and of players accepted, until the answer arrives
    int tracked = 0;
    bool wantsOnlineList = false;  // requested while there was no connection
    ButtonCooldown::Times inviteTime, addTime;
  };
  Cache& cache();
  static void onCallingBack(FriendAction action, int mid = 0);
  void sortFriendsByMoney();
  void deleteFriendNoticesByMid(int mid);

  void ask(const char* command, nlohmann::json data, Servers::ReplyCallback onReply);
  void requestFriendList(const WebReply& reply);
  void requestFriendNotice(const WebReply& reply);

  // Details are requested one friend at a time: a second request would cancel the answer to the first.
  using DetailCallback = std::function<void(const FriendDetailInfo& detail)>;
  struct WantedDetail {
    int owner, mid;
    DetailCallback then{};  // empty if the detail is only to be shown
    const char* failure = nullptr;
  };
  void withDetail(int mid, const char* failure, DetailCallback then);
  void wantDetail(WantedDetail wanted);
  void askForNextDetail();
  void requestDetailFriend(const WebReply& reply);

  static bool isConnected();
  static bool send(client::FriendMessage message);
  void onServerState(SocketEvent event);
  void onFriendSocketPackEvent(ServerMsg msg);
  void addFriendIsOrNot(const Message& request);
  void addFriendToSuccessInitiative(const Message& answer);
  void addFriendToSuccessPassive(const Message& confirmation);
  void befriend(int mid);
  void deleteFriendToSuccessPassive(const Message& result);
  void deleteFriendToSuccessInitiative(const Message& message);
  void requestAllOnlineFriends(const Message& list);
  void requestFriendIsOnline(const Message& answer);
  void friendComesOrGoes(const Message& message);
  void markOnline(int mid, bool isOnline);
  void trackOtherRoom(const Message& answer);
  void inviteFriendPaassive(const Message& invitation);
  void answerInvitation(const Message& invitation, Answer result);
  void inviteFriendInitiative(const Message& answer);

  GoToTableCallback m_goToTable;
  Cache m_cache;
  std::deque<WantedDetail> m_wantedDetails;  // the first one has been requested
  Servers::ReplyCallback m_endDeleteWait;
  Own<FriendQuestions> m_questions = make<FriendQuestions>();
};

inline FriendDataManager& friends() {
  return FriendDataManager::getInstance();
}
