#pragma once
#include <list>
#include <map>
#include <string>

#include "standin/Accounts.h"
#include "standin/FriendService.h"
#include "standin/Table.h"
#include "wire/ClientMessages.h"
#include "wire/LobbyMessages.h"

// A client that is connected to the game server.
class Client {
 public:
  virtual ~Client() = default;
  virtual void sendPacket(const std::string& packet) = 0;
  // Closes the connection once all packets are sent.
  virtual void close() = 0;

  int mid = 0;  // 0 until the client has logged in
};

// The game server's logic: answers messages, and knows who is online and where.
// It has no clock: its owner calls advanceTo().
class Lobby {
 public:
  struct Options {
    double pace = 1;    // speed of dealing and of the robots; 2 is twice as fast
    uint32_t seed = 1;  // for the walls and the robots
    // Returns seconds since 1970.
    std::function<int64_t()> clock = [] { return 0; };
  };
  // `port` is the game server's port, for the tables' addresses. The owner must save the accounts.
  Lobby(Accounts& accounts, int port, const Options& options);

  // Lets the tables play until `now`, which is also the time of all calls that follow.
  void advanceTo(online::Millis now);
  online::Millis nextStepAt() const;

  void handleMessage(Client& client, int command, const ClientCmdParam& param);
  // Answers the command with its error message. A command that has none gets no answer.
  void refuse(Client& client, int command);
  // Called when the client's connection has closed.
  void forget(Client& client);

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
  void logIn(Client& client, const client::Login& login);
  void countPlayers(Client& client, const client::RoomLeverNum& request) const;
  void findTable(Client& client, const client::JoinGame2& request);
  online::Table& tableWithRoom(const RoomLevel& level);
  void sitDown(Client& client, const client::LoginRoom& login);
  bool joinFriend(int mid, online::Table& table);
  void leaveTable(Client& client);
  void sendBalances(Client& client);

  Accounts& m_accounts;
  int m_port;
  online::TableContext m_tableContext;
  std::map<int, Client*> m_clients;  // by mid
  std::list<online::Table> m_tables;
  FriendService m_friends{*this, m_accounts};
  int m_lastRoomId = 100;
  online::Millis m_now = 0;
};
