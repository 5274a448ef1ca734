#pragma once
#include <list>
#include <map>
#include <string>

#include "standin/Accounts.h"
#include "standin/FriendDesk.h"
#include "standin/Table.h"
#include "wire/ClientMessages.h"
#include "wire/LobbyMessages.h"

// Someone on the line to the game server.
class Guest {
 public:
  virtual ~Guest() = default;
  virtual void say(const std::string& packet) = 0;
  // Closes the line when all that was said is out.
  virtual void hangUp() = 0;

  int mid = 0;  // 0 until the guest has logged in
};

// What the game server knows and answers: who is there, and at which table. It has no clock.
class Lobby {
 public:
  struct Manner {
    double pace = 1;    // how many times as fast as usual the house plays
    uint32_t seed = 1;  // of walls and house players
    // Seconds since 1970.
    std::function<int64_t()> calendar = [] { return 0; };
  };
  // `port` is where this server is reached. The owner saves the accounts.
  Lobby(Accounts& accounts, int port, const Manner& manner);

  // The tables play on until then. All other calls happen at this time.
  void advanceTo(online::Millis now);
  online::Millis nextStepAt() const;

  void hear(Guest& guest, int command, const ClientCmdParam& param);
  // Answers no, where a command can be refused.
  void refuse(Guest& guest, int command);
  // The guest's line is gone.
  void forget(Guest& guest);

  // The player's coins have changed outside a table.
  void tellCoins(int mid, const std::string& message);
  void setPicturesAt(const std::string& address) { m_house.picturesAt = address; }
  online::Luck& luck() { return m_house.luck; }

  bool isOnline(int mid) const { return m_guests.contains(mid); }
  // Nothing happens for anybody else.
  void say(int mid, const std::string& packet) const;
  online::Table* tableOf(int mid);
  RoomAddr addressOf(const online::Table& table) const;
  // It is gone at the next step unless somebody is expected there.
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
