#pragma once
#include <map>
#include <memory>
#include <string>

#include "standin/Accounts.h"
#include "standin/Table.h"
#include "wire/ClientMessages.h"

// Someone on the line to the game server.
class Guest {
 public:
  virtual ~Guest() = default;
  virtual void say(const std::string& packet) = 0;
  // Closes the line when all that was said is out.
  virtual void hangUp() = 0;

  int mid = 0;  // 0 until the guest has logged in
};

// What the game server knows and answers: who is there, and at which table.
class Lobby {
 public:
  // `port` is where this server is reached.
  Lobby(Accounts& accounts, int port) : m_accounts(accounts), m_port(port) {}

  void hear(Guest& guest, int command, const ClientCmdParam& param);
  // Answers no, where a command can be refused.
  void refuse(Guest& guest, int command);
  // The guest's line is gone.
  void forget(Guest& guest);

  // The player's coins have changed outside a table.
  void tellCoins(int mid, const std::string& message);

 private:
  struct Room {
    const RoomLevel& level;
    std::unique_ptr<Table> table;
    int mid;  // for whom it was opened
  };

  void logIn(Guest& guest, const client::Login& login);
  void countPlayers(Guest& guest, const client::RoomLeverNum& request) const;
  void findTable(Guest& guest, const client::JoinGame2& request);
  void sitDown(Guest& guest, const client::LoginRoom& login);
  void leaveTable(Guest& guest);
  void tellBalances(Guest& guest) const;
  void say(int mid, const std::string& packet) const;
  std::map<int, Room>::iterator roomOf(int mid);

  Accounts& m_accounts;
  int m_port;
  std::map<int, Guest*> m_guests;  // by mid
  std::map<int, Room> m_rooms;     // by room id
  int m_lastRoomId = 100;
};
