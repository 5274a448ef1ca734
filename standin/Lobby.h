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
class Client {
 public:
  virtual ~Client() = default;
  virtual void sendPacket(const std::string& packet) = 0;
  // Closes the connection once all packets are sent.
  virtual void hangUp() = 0;

  int mid = 0;  // 0 until the guest has logged in
};

// The game server's logic: answers messages, and knows who is online and where. Its owner tells it the time.
class Lobby {
 public:
  struct Options {
    double pace = 1;    // speed of dealing and of the house players; 2 is twice as fast
    uint32_t seed = 1;  // for the walls and the house players
    // Returns seconds since 1970.
    std::function<int64_t()> clock = [] { return 0; };
  };
  // `port` is the game server's port, for the tables' addresses. The owner must save the accounts.
  Lobby(Accounts& accounts, int port, const Options& manner);

  // Lets the tables play until `now`, which is also the time of all calls that follow.
  void advanceTo(online::Millis now);
  online::Millis nextStepAt() const;

  void handleMessage(Client& guest, int command, const ClientCmdParam& param);
  // Answers the command with its error message. A command that has none gets no answer.
  void refuse(Client& guest, int command);
  // Called when the guest's connection has closed.
  void forget(Client& guest);

  // Tells the player his coins after a change outside a table.
  void sendCoins(int mid, const std::string& message);
  void setPictureBaseUrl(const std::string& address) { m_tableContext.pictureBaseUrl = address; }
  online::RandomSource& random() { return m_tableContext.random; }

  bool isOnline(int mid) const { return m_clients.contains(mid); }
  // Sends a packet to the player if he is online.
  void sendPacket(int mid, const std::string& packet) const;
  online::Table* tableOf(int mid);
  RoomAddr addressOf(const online::Table& table) const;
  // Opens a table. The next advanceTo() removes it unless a player is expected there.
  online::Table& openTable(const RoomLevel& level);

 private:
  void logIn(Client& guest, const client::Login& login);
  void countPlayers(Client& guest, const client::RoomLeverNum& request) const;
  void findTable(Client& guest, const client::JoinGame2& request);
  online::Table& tableWithRoom(const RoomLevel& level);
  void sitDown(Client& guest, const client::LoginRoom& login);
  bool joinFriend(int mid, online::Table& table);
  void leaveTable(Client& guest);
  void sendBalances(Client& guest);

  Accounts& m_accounts;
  int m_port;
  online::TableContext m_tableContext;
  std::map<int, Client*> m_clients;  // by mid
  std::list<online::Table> m_tables;
  FriendDesk m_friends{*this, m_accounts};
  int m_lastRoomId = 100;
  online::Millis m_now = 0;
};
