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
#include "friends/ButtonRest.h"
#include "friends/FriendQuestions.h"
#include "hub/Neighbours.h"
#include "wire/ClientMessages.h"
#include "wire/ServerMessages.h"

struct FriendInfo {
  int mid = 0;
  std::string name;
  Coins money = 0;
  long long sex = kSexMan;
  std::string smallImg, bigImg;  // addresses
  bool isOnline = false;
};

struct FriendDetailInfo : FriendInfo {
  Coins talvocoin = 0;
  long long level = 0, vip = 0;
  std::string sitemid;
  std::string jushu, shenglv;  // games played and the rate of wins, as they are shown
};

// A request for friendship that waits for its answer.
struct FriendNoticeInfo {
  int mid = 0;
  std::string name, type, action, notice_key, smallImg;
  bool operator==(const FriendNoticeInfo&) const = default;
};

enum FriendAction {
  kFriendRequestByPHP,   // the list has come
  kFriendRequestFailed,  // it has not, and may be asked for again
  kNoticeRequestFailed,  // nor have the notices
  kFriendAllOnlineFriendsBySocket,
  kRequestFriendNoticeNumByPHP,  // the notices or their count have changed
  // Of one friend:
  kFriendDetailByPHP,  // also when none could be had
  kFriendOnlinesBySocket,
  kFriendNotOnlineSocket,
  kFriendAddSuccessBySocket,
  kFriendDeleteByPHP,
  kInvitingResultNoLine,
};

// The own player's friends: what the web API knows of them (FriendDataManager.cpp), and what is said to them
// and by them through the game server (FriendSocket.cpp). The opener of the first window that needs it makes
// it; until then the game hears no friend.
class FriendDataManager : public Object, public Single<FriendDataManager> {
 public:
  // With the friend's id, where the action is about one.
  inline static const auto s_event = EventDispatcher::getUserEvent<FriendAction, int>();

  // Leads to a friend's table from wherever the player is, which is never in a hand.
  using ToTable = std::function<void(const ChangeRoomData& table)>;
  explicit FriendDataManager(ToTable toTable);

  // -- What is known. Friends who are online stand first, and the richest first among each.
  const std::vector<FriendInfo>& friendList() { return known().friends; }
  bool knowsFriends() { return known().hasList; }
  const FriendInfo* selectFriendByMid(int mid);
  const FriendDetailInfo* selectFriendDetailByMid(int mid);
  bool isFetchingDetail(int mid) const;
  bool isFull() { return std::ssize(friendList()) >= kMaxFriendNum; }
  const std::vector<FriendNoticeInfo>& notices() { return known().notices; }
  bool knowsNotices() { return known().hasNotices; }
  long long noticeCount() { return known().noticeCount; }
  ButtonRest::Times& inviteTime() { return known().inviteTime; }
  ButtonRest::Times& addTime() { return known().addTime; }

  // -- The web API. `done` hears the answer when it has been taken in.
  void onRequestAllFriends();
  void onRequestPerFriendInformation(int mid);
  void OnFriendNoticeNumRequest();
  void OnUpdateFriendNotice(Servers::Answered done = {});
  void OnDeleteFriendNotice(const std::string& notice_key, Servers::Answered done);

  // -- The game server. Each says in the banner what has become of it.
  void addFriendSocket(int mid);
  enum Answer { kYes = 0, kNo = -1, kInHand = -2, kNotOnline = -3, kNotSupported = -4 };
  void addFriendToServer(int friendId, const std::string& friendName, Answer result);
  // The window waits for the result.
  void deleteFriendSocket(DrawingBase& window, int mid, const std::string& name);
  void requestFriendsIsOnlineSocket();
  void requestIsOnlineByMidSocket(int mid);
  void trackFriendSocket(int mid);
  void inviteFriendByIdSocket(int mid, const std::string& name);

 private:
  using Message = server::FriendMessage;

  // All that belongs to one account.
  struct Known {
    int owner = 0;
    bool hasList = false, hasNotices = false;  // they have come, be they none
    std::vector<FriendInfo> friends;
    std::map<int, FriendDetailInfo> details;
    std::vector<FriendNoticeInfo> notices;
    long long noticeCount = 0;
    std::set<int> asked, accepted;  // who becomes a friend when the server says so
    int tracked = 0;
    bool wantsOnlineList = false;  // asked for without a line
    ButtonRest::Times inviteTime, addTime;
  };
  Known& known();
  static void onCallingBack(FriendAction action, int mid = 0);
  void sortFriendsByMoney();
  void deleteFriendNoticesByMid(int mid);

  void ask(const char* command, nlohmann::json data, Servers::Answered answered);
  void requestFriendList(const WebReply& reply);
  void requestFriendNotice(const WebReply& reply);

  // A request for a detail would silence the one before, so they go one after the other.
  using WithDetail = std::function<void(const FriendDetailInfo& detail)>;
  struct WantedDetail {
    int owner, mid;
    WithDetail then{};  // none for one that is only to be shown
    const char* failure = nullptr;
  };
  void withDetail(int mid, const char* failure, WithDetail then);
  void wantDetail(WantedDetail wanted);
  void askForNextDetail();
  void requestDetailFriend(const WebReply& reply);

  static bool hasLine();
  static bool send(client::FriendMessage message);
  void onServerState(SocketEvent event);
  void onFriendSocketPackEvent(ServerMsg msg);
  void addFriendIsOrNot(const Message& request);
  void addFriendToSuccessInitiative(const Message& answer);
  void addFriendToSuccessPassive(const Message& confirmation);
  void befriend(int mid);
  void deleteFriendToSuccessPassive(const Message& result);
  void deleteFriendToSuccessInitiative(const Message& told);
  void requestAllOnlineFriends(const Message& list);
  void requestFriendIsOnline(const Message& answer);
  void friendComesOrGoes(const Message& told);
  void markOnline(int mid, bool isOnline);
  void trackOtherRoom(const Message& answer);
  void inviteFriendPaassive(const Message& invitation);
  void answerInvitation(const Message& invitation, Answer result);
  void inviteFriendInitiative(const Message& answer);

  ToTable m_toTable;
  Known m_known;
  std::deque<WantedDetail> m_wantedDetails;  // the first is on its way
  Servers::Answered m_endDeleteWait;
  Own<FriendQuestions> m_questions = make<FriendQuestions>();
};

inline FriendDataManager& friends() {
  return FriendDataManager::getInstance();
}
