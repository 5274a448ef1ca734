#pragma once
#include <set>
#include <utility>

#include "standin/Accounts.h"
#include "wire/FriendMessages.h"

class Lobby;
namespace online {
class Table;
}

// What the game server does for friends: between two accounts it relays, for a house player it answers
// itself. The speaker is known by his line, and his name and his table from the server's own books.
class FriendDesk {
 public:
  static constexpr size_t kMostFriends = 50;  // and requests that wait

  FriendDesk(Lobby& lobby, Accounts& accounts) : m_lobby(lobby), m_accounts(accounts) {}

  void hear(int mid, const client::FriendMessage& said);
  // Tells his friends FRIEND_CMD_LOGIN or FRIEND_CMD_LOGOUT.
  void announce(int mid, FriendCommand command);
  bool hasFriendAt(int mid, const online::Table& table) const;

 private:
  void request(int mid, int other);
  void answerRequest(int mid, int asker, bool yes);
  bool befriend(int mid, int other);
  void part(int mid, int other);
  void listOnline(int mid);
  void track(int mid, int other);
  void invite(int mid, int other);
  int inviteHousePlayer(online::Table& table, int other);

  bool areFriends(int mid, int other) const { return m_accounts.at(mid).friends.contains(other); }
  bool isOnline(int mid) const;
  std::string nameOf(int mid) const;
  // To `mid`, about `other`. With a table, where and what it is.
  void tell(int mid, int other, server::FriendMessage message, const online::Table* table = nullptr);

  Lobby& m_lobby;
  Accounts& m_accounts;
  std::set<std::pair<int, int>> m_invitations;  // without an answer: who asked whom
};
