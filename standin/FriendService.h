#pragma once
#include <set>
#include <utility>

#include "standin/Accounts.h"
#include "wire/FriendMessages.h"

class Lobby;
namespace online {
class Table;
}

// The game server's part for friends. It passes messages between players, and answers for robots.
// The sender's id, name and table are not taken from his message, but looked up.
class FriendService {
 public:
  static constexpr size_t kMostFriends = 50;  // also the limit for unanswered friend requests

  FriendService(Lobby& lobby, Accounts& accounts) : m_lobby(lobby), m_accounts(accounts) {}

  void handleMessage(int mid, const client::FriendMessage& message);
  // Sends FRIEND_CMD_LOGIN or FRIEND_CMD_LOGOUT to the player's friends.
  void announce(int mid, FriendCommand command);
  bool hasFriendAt(int mid, const online::Table& table) const;

 private:
  void request(int mid, int other);
  void answerRequest(int mid, int asker, bool yes);
  bool befriend(int mid, int other);
  void unfriend(int mid, int other);
  void listOnline(int mid);
  void track(int mid, int other);
  void invite(int mid, int other);
  int inviteRobot(online::Table& table, int other);

  bool areFriends(int mid, int other) const { return m_accounts.at(mid).friends.contains(other); }
  bool isOnline(int mid) const;
  std::string nameOf(int mid) const;
  // Sends `mid` a message about `other`. Adds both players' names and, if given, the table's data.
  void send(int mid, int other, server::FriendMessage message, const online::Table* table = nullptr);

  Lobby& m_lobby;
  Accounts& m_accounts;
  std::set<std::pair<int, int>> m_invitations;  // unanswered ones: who has invited whom
};
