#include "standin/FriendService.h"

#include <algorithm>

#include "standin/Lobby.h"
#include "standin/RobotPlayers.h"

using namespace online;

namespace {

enum Result { kYes = 0, kNo = -1, kInHand = -2, kNotOnline = -3, kImpossible = -4 };

// Each robot always has the same whereabouts, so that every answer can be tried.
enum class Whereabouts { AtNoTable, AtFullTable, AtTableWithRoom, Offline };
Whereabouts whereaboutsOf(int robotMid) {
  return Whereabouts((robotMid - kFirstRobotMid) % 4);
}

}  // namespace

void FriendService::handleMessage(int mid, const client::FriendMessage& message) {
  const int other = message.friendId;
  switch (message.secondcmd) {
    case FRIEND_CMD_ADD_FRI:
      return request(mid, other);
    case FRIEND_CMD_ADD_FRI_RET:
      return answerRequest(mid, other, message.result == kYes);
    case FRIEND_CMD_DEL_FRI:
      return unfriend(mid, other);
    case FRIEND_CMD_UID_All_ONLINE_FRIEND_LIST:
      return listOnline(mid);
    case FRIEND_CMD_UID_FRIEND_IS_ONLINE:
      return send(
          mid, other,
          {.secondcmd = message.secondcmd, .result = areFriends(mid, other) && isOnline(other) ? kYes : kNo});
    case FRIEND_CMD_TRACK_IP:
      return track(mid, other);
    case FRIEND_CMD_INVITE_OTHER_IP:
      return invite(mid, other);
    case FRIEND_CMD_INVITE_OTHER_RET2:
      if (m_invitations.erase({other, mid}))
        send(other, mid, {.secondcmd = message.secondcmd, .result = message.result});
      return;
  }
}

// ---- Becoming friends, and parting

// The request stays in the other player's notices until he answers, even if he is offline now.
void FriendService::request(int mid, int other) {
  const auto answer = [&](bool yes) {
    send(mid, other, {.secondcmd = FRIEND_CMD_ADD_FRI_RET, .result = yes ? kYes : kNo});
  };
  if (areFriends(mid, other)) return answer(true);
  if (robotPlayer(other)) return answer(befriend(mid, other));
  const Account* asked = m_accounts.find(other);
  if (!asked || other == mid || asked->friendRequests.size() >= kMostFriends) return answer(false);
  m_accounts.change(other).friendRequests.insert(mid);
  send(other, mid, {.secondcmd = FRIEND_CMD_ADD_FRI});
}

void FriendService::answerRequest(int mid, int asker, bool yes) {
  const bool wasAsked = m_accounts.change(mid).friendRequests.erase(asker) > 0;
  const int result = wasAsked && yes && befriend(mid, asker) ? kYes : kNo;
  if (wasAsked) send(asker, mid, {.secondcmd = FRIEND_CMD_ADD_FRI_RET, .result = result});
  if (yes) send(mid, asker, {.secondcmd = FRIEND_CMD_ADD_FRI_RET_RET, .result = result});
}

bool FriendService::befriend(int mid, int other) {
  const auto isFull = [&](int one) { return m_accounts.at(one).friends.size() >= kMostFriends; };
  const bool isPerson = m_accounts.find(other) != nullptr;
  if (isFull(mid) || (isPerson ? isFull(other) : !robotPlayer(other))) return false;
  const auto add = [&](Account& account, int newFriend) {
    account.friends.insert(newFriend);
    account.friendRequests.erase(newFriend);
  };
  add(m_accounts.change(mid), other);
  if (isPerson) add(m_accounts.change(other), mid);
  return true;
}

void FriendService::unfriend(int mid, int other) {
  const bool wereFriends = m_accounts.change(mid).friends.erase(other) > 0;
  send(mid, other, {.secondcmd = FRIEND_CMD_DEL_FRI_RET, .result = wereFriends ? kYes : kNo});
  if (!wereFriends || !m_accounts.find(other)) return;
  m_accounts.change(other).friends.erase(mid);
  send(other, mid, {.secondcmd = FRIEND_CMD_DEL_FRI_RET_RET});
}

// ---- Who is online

bool FriendService::isOnline(int mid) const {
  return robotPlayer(mid) ? whereaboutsOf(mid) != Whereabouts::Offline : m_lobby.isOnline(mid);
}

void FriendService::listOnline(int mid) {
  server::FriendMessage list{.secondcmd = FRIEND_CMD_UID_All_ONLINE_FRIEND_LIST};
  std::ranges::copy_if(m_accounts.at(mid).friends, std::back_inserter(list.online),
                       [this](int other) { return isOnline(other); });
  send(mid, 0, list);
}

void FriendService::announce(int mid, FriendCommand command) {
  for (const int other : m_accounts.at(mid).friends) send(other, mid, {.secondcmd = command});
}

// ---- Tables

bool FriendService::hasFriendAt(int mid, const Table& table) const {
  return std::ranges::any_of(m_accounts.at(mid).friends, [&](int other) { return table.hasMember(other); });
}

void FriendService::track(int mid, int other) {
  const server::FriendMessage answer{.secondcmd = FRIEND_CMD_TRACK_IP};
  if (!areFriends(mid, other) || !isOnline(other)) return send(mid, other, answer);
  if (!robotPlayer(other)) return send(mid, other, answer, m_lobby.tableOf(other));
  if (whereaboutsOf(other) == Whereabouts::AtNoTable) return send(mid, other, answer);
  if (whereaboutsOf(other) == Whereabouts::AtFullTable || m_lobby.tableOf(mid))
    return send(mid, other, {.secondcmd = FRIEND_CMD_TRACK_IP, .roomCount = kSeats});
  Table& table = m_lobby.openTable(roomLevels().front());
  table.reserveSeat(mid);
  table.seatInvitedRobot(other);
  send(mid, other, answer, &table);
}

void FriendService::invite(int mid, int other) {
  const auto answer = [&](int result) {
    send(mid, other, {.secondcmd = FRIEND_CMD_INVITE_OTHER_RET2, .result = result});
  };
  Table* table = m_lobby.tableOf(mid);
  if (!areFriends(mid, other) || !table || !table->hasFreeSeat()) return answer(kImpossible);
  if (!isOnline(other)) return answer(kNotOnline);
  if (robotPlayer(other)) return answer(inviteRobot(*table, other));
  m_invitations.emplace(mid, other);
  send(other, mid, {.secondcmd = FRIEND_CMD_INVITE_OTHER_IP}, table);
}

int FriendService::inviteRobot(Table& table, int other) {
  if (whereaboutsOf(other) == Whereabouts::AtFullTable) return kInHand;
  return table.seatInvitedRobot(other) ? kYes : kNo;
}

// ---- Messages

std::string FriendService::nameOf(int mid) const {
  if (const Account* account = m_accounts.find(mid)) return account->name;
  return robotPlayer(mid) ? robotPlayer(mid)->name : "";
}

void FriendService::send(int mid, int other, server::FriendMessage message, const Table* table) {
  message.myId = mid;
  message.myName = nameOf(mid);
  message.friendId = other;
  message.friendName = nameOf(other);
  if (table) {
    const RoomAddr address = m_lobby.addressOf(*table);
    message.ipStr = address.ip;
    message.port = address.port;
    message.roomID = address.roomId;
    message.roomCount = table->hasFreeSeat() ? table->people() : kSeats;
    message.roomType = Table::kType;
    message.roomDi = table->level().stake;
    message.server_type = table->level().hasBloodFlow;
    message.server_level = table->level().level;
  }
  m_lobby.sendPacket(mid, packetOf(message).value());
}
