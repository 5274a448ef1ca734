#pragma once
#include <list>
#include <map>
#include <string>

#include "standin/Accounts.h"
#include "standin/FriendDesk.h"
#include "standin/Table.h"
#include "wire/ClientMessages.h"
#include "wire/LobbyMessages.h"

// A client that is connected to the game server.
class Guest {
 public:
  virtual ~Guest() = default;
  virtual void say(const std::string& packet) = 0;
  // Closes the connection once all packets are sent.
  virtual void hangUp() = 0;

  int mid = 0;  // 0 until the guest has logged in
};

// The game server's logic: answers messages, and knows who is online and where. Its owner tells it the time.
class Lobby {
 public:
  struct Manner {
    double pace = 1;    // speed of dealing and of the house players; 2 is twice as fast
    uint32_t seed = 1;  // for the walls and the house players
    // Returns seconds since 1970.
    std::function<int64_t()> calendar = [] { return 0; };
  };
  // `port` is the game server's port, for the tables' addresses. The owner must save the accounts.
  Lobby(Accounts& accounts, int port, const Manner& manner);

  // Lets the tables play until `now`, which is also the time of all calls that follow.
  void advanceTo(online::Millis now);
  online::Millis nextStepAt() const;

  void hear(Guest& guest, int command, const ClientCmdParam& param);
  // Answers the command with its error message. A command that has none gets no answer.
  void refuse(Guest& guest, int command);
  // Called when the guest's connection has closed.
  void forget(Guest& guest);

  // Tells the player his coins after a change outside a table.
  void tellCoins(int mid, const std::string& message);
  void setPicturesAt(const std::string& address) { m_house.picturesAt = address; }
  online::Luck& luck() { return m_house.luck; }

  bool isOnline(int mid) const { return m_guests.contains(mid); }
  // Sends a packet to the player if he is online.
  void say(int mid, const std::string& packet) const;
  online::Table* tableOf(int mid);
  RoomAddr addressOf(const online::Table& table) const;
  // Opens a table. The next advanceTo() removes it unless a player is expected there.
  online::Table& openTable(const RoomLevel& level);

 private:
  void logIn(Guest& guest, const client::Login& login);
  void countPlayers(Guest& guest, const client::RoomLeverNum& request) const;
  void findTable(Guest& guest, const client::JoinGame2& request);
  online::Table& tableWithRoom(const RoomLevel& level);
  void sitDown(Guest& guest, const client::LoginRoom& login);
  bool joinFriend(int mid, online::Table& table);
  void leaveTable(Guest& guest);
  void tellBalances(Guest& guest);

  Accounts& m_accounts;
  int m_port;
  online::House m_house;
  std::map<int, Guest*> m_guests;  // by mid
  std::list<online::Table> m_tables;
  FriendDesk m_friends{*this, m_accounts};
  int m_lastRoomId = 100;
  online::Millis m_now = 0;
};
