#include "standin/Lobby.h"

#include <algorithm>

#include "standin/RobotPlayers.h"
#include "wire/ServerMessages.h"
#include "wire/StandinPorts.h"

using namespace online;

namespace {

template <class Message>
void answer(Client& client, const Message& message) {
  client.sendPacket(packetOf(message).value());
}

}  // namespace

Lobby::Lobby(Accounts& accounts, int port, const Options& options)
    : m_accounts(accounts),
      m_port(port),
      m_tableContext{.accounts = accounts,
                     .random = RandomSource(options.seed),
                     .pace = options.pace,
                     .clock = options.clock,
                     .sendPacket = [this](int mid, const std::string& packet) { sendPacket(mid, packet); },
                     .sendCoins = [this](int mid) { sendCoins(mid, ""); }} {}

void Lobby::advanceTo(Millis now) {
  m_now = now;
  for (Table& table : m_tables) table.advanceTo(now);
  m_tables.remove_if(std::mem_fn(&Table::isDeserted));
}

Millis Lobby::nextStepAt() const {
  Millis next = kNever;
  for (const Table& table : m_tables) next = std::min(next, table.nextStepAt());
  return next;
}

void Lobby::handleMessage(Client& client, int command, const ClientCmdParam& param) {
  if (command == HALL_CLIENT_COMMAND_SYNC) return client.sendPacket(emptyPacket(HALL_SERVER_COMMAND_SYNC));
  if (auto* login = std::get_if<client::Login>(&param)) return logIn(client, *login);
  if (client.mid == 0) return refuse(client, command);
  if (auto* request = std::get_if<client::RoomLeverNum>(&param)) return countPlayers(client, *request);
  if (auto* request = std::get_if<client::JoinGame2>(&param)) return findTable(client, *request);
  if (auto* login = std::get_if<client::LoginRoom>(&param)) return sitDown(client, *login);
  if (auto* message = std::get_if<client::FriendMessage>(&param))
    return m_friends.handleMessage(client.mid, *message);
  if (command == CLIENT_COMMAND_LOGOUT) return leaveTable(client);
  if (command == CLIENT_COMMAND_GET_NEW_MONEY) return sendBalances(client);
  if (Table* table = tableOf(client.mid)) table->handleMessage(client.mid, param);
}

void Lobby::refuse(Client& client, int command) {
  using Error = server::LoginRoomErr;
  if (command == HALL_CLIENT_COMMAND_LOGIN)
    answer(client, server::LoginErr{1, "登录游戏服务器失败，请重新登录"});
  if (command == HALL_CLIENT_COMMAND_JOIN_GAME2) answer(client, server::JoinGame2{});
  if (command == CLIENT_COMMAND_READY) answer(client, server::NotEnoughMoney{});
  if (command == CLIENT_COMMAND_OUTCARD || command == CLIENT_COMMAND_TAKE_OPERATION)
    answer(client, server::InvalidOperation{});
  if (command == CLIENT_COMMAND_LOGIN) answer(client, Error{Error::kERROR_USER_NOT_LOGIN_TABLE});
}

void Lobby::forget(Client& client) {
  auto known = m_clients.find(client.mid);
  if (known == m_clients.end() || known->second != &client) return;
  m_clients.erase(known);
  if (Table* table = tableOf(client.mid)) table->onDisconnect(client.mid);
  m_friends.announce(client.mid, FRIEND_CMD_LOGOUT);
  client.mid = 0;
}

void Lobby::logIn(Client& client, const client::Login& login) {
  if (!m_accounts.find(login.uid)) return refuse(client, login.command);
  forget(client);
  if (auto elsewhere = m_clients.find(login.uid); elsewhere != m_clients.end()) {
    Client& other = *elsewhere->second;
    forget(other);
    other.sendPacket(emptyPacket(HALL_SERVER_COMMAND_KICK_OUT));
    other.close();
  }
  client.mid = login.uid;
  m_clients[client.mid] = &client;
  server::LoginSuccess reply;
  if (const Table* table = tableOf(client.mid)) {
    reply.isInGame = 1;
    reply.table = addressOf(*table);
  }
  answer(client, reply);
  m_friends.announce(client.mid, FRIEND_CMD_LOGIN);
}

// All robots count as present at every level.
void Lobby::countPlayers(Client& client, const client::RoomLeverNum& request) const {
  server::RoomLeverNum reply;
  for (const int level : request.levels) {
    int online = std::size(kRobotPlayers);
    for (const Table& table : m_tables)
      if (table.level().level == level) online += table.people();
    reply.levels.push_back({level, online});
  }
  answer(client, reply);
}

// If the player's hand is still running, he returns to it, whichever level he has asked for.
void Lobby::findTable(Client& client, const client::JoinGame2& request) {
  Table* former = tableOf(client.mid);
  if (former && former->isPlaying()) return answer(client, server::JoinGame2{addressOf(*former)});
  const RoomLevel* level = findRoomLevel(request.level);
  if (!level || m_accounts.find(client.mid)->money < level->leastCoins)
    return refuse(client, request.command);
  if (former) former->standUp(client.mid);
  Table& table = tableWithRoom(*level);
  table.reserveSeat(client.mid);
  answer(client, server::JoinGame2{addressOf(table)});
}

// Prefers a table where there are people already.
Table& Lobby::tableWithRoom(const RoomLevel& level) {
  for (Table& table : m_tables)
    if (&table.level() == &level && table.hasFreeSeat() && !table.isDeserted()) return table;
  return openTable(level);
}

Table& Lobby::openTable(const RoomLevel& level) {
  return m_tables.emplace_back(m_tableContext, ++m_lastRoomId, level, m_now);
}

void Lobby::sitDown(Client& client, const client::LoginRoom& login) {
  using Error = server::LoginRoomErr;
  const Account& player = *m_accounts.find(client.mid);
  if (login.mid != client.mid) return answer(client, Error{Error::kERROR_USERKEY});
  if (login.key != player.mtkey) return answer(client, Error{Error::kERROR_MTKEY});
  auto table = std::ranges::find(m_tables, login.roomid, &Table::roomId);
  if (table == m_tables.end()) return answer(client, Error{Error::kERROR_TABLE_NOT_EXIST});
  if (!table->hasMember(client.mid) && !joinFriend(client.mid, *table))
    return answer(client, Error{Error::kERROR_NO_EMPTY_SEAT});
  if (table->isPlaying() || player.money >= table->level().leastCoins)
    return table->sitDown(client.mid, login.userInfo);
  table->standUp(client.mid);
  answer(client, Error{Error::kERROR_NOT_ENOUCH_MONEY});
}

// Keeps a seat for a player who follows a friend to this table, or whom a friend has invited.
bool Lobby::joinFriend(int mid, Table& table) {
  if (tableOf(mid) || !table.hasFreeSeat() || !m_friends.hasFriendAt(mid, table)) return false;
  table.reserveSeat(mid);
  return true;
}

void Lobby::leaveTable(Client& client) {
  if (Table* table = tableOf(client.mid)) table->standUp(client.mid);
  answer(client, server::LogoutSuccess{});
}

void Lobby::sendBalances(Client& client) {
  if (const Table* table = tableOf(client.mid)) return answer(client, table->balances());
  answer(client, server::NewMoney{{{client.mid, m_accounts.find(client.mid)->money, 0}}});
}

void Lobby::sendCoins(int mid, const std::string& message) {
  const Account& player = *m_accounts.find(mid);
  sendPacket(mid, packetOf(server::UpdateInfo{.myId = mid,
                                              .reason = server::UpdateInfo::Coins,
                                              .money = player.money,
                                              .qxcoin = player.talvocoin,
                                              .chips = player.chips,
                                              .msg = message})
                      .value());
}

void Lobby::sendPacket(int mid, const std::string& packet) const {
  auto client = m_clients.find(mid);
  if (client != m_clients.end()) client->second->sendPacket(packet);
}

Table* Lobby::tableOf(int mid) {
  auto table = std::ranges::find_if(m_tables, [mid](const Table& it) { return it.hasMember(mid); });
  return table == m_tables.end() ? nullptr : &*table;
}

RoomAddr Lobby::addressOf(const Table& table) const {
  return {kStandinAddress, m_port, table.roomId()};
}
