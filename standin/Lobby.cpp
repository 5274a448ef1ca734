#include "standin/Lobby.h"

#include <algorithm>

#include "standin/RobotPlayers.h"
#include "wire/ServerMessages.h"
#include "wire/StandinPorts.h"

using namespace online;

namespace {

template <class Message>
void answer(Client& guest, const Message& message) {
  guest.sendPacket(packetOf(message).value());
}

}  // namespace

Lobby::Lobby(Accounts& accounts, int port, const Options& manner)
    : m_accounts(accounts),
      m_port(port),
      m_tableContext{.accounts = accounts,
                     .random = RandomSource(manner.seed),
                     .pace = manner.pace,
                     .clock = manner.clock,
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

void Lobby::handleMessage(Client& guest, int command, const ClientCmdParam& param) {
  if (command == HALL_CLIENT_COMMAND_SYNC) return guest.sendPacket(emptyPacket(HALL_SERVER_COMMAND_SYNC));
  if (auto* login = std::get_if<client::Login>(&param)) return logIn(guest, *login);
  if (guest.mid == 0) return refuse(guest, command);
  if (auto* request = std::get_if<client::RoomLeverNum>(&param)) return countPlayers(guest, *request);
  if (auto* request = std::get_if<client::JoinGame2>(&param)) return findTable(guest, *request);
  if (auto* login = std::get_if<client::LoginRoom>(&param)) return sitDown(guest, *login);
  if (auto* said = std::get_if<client::FriendMessage>(&param))
    return m_friends.handleMessage(guest.mid, *said);
  if (command == CLIENT_COMMAND_LOGOUT) return leaveTable(guest);
  if (command == CLIENT_COMMAND_GET_NEW_MONEY) return sendBalances(guest);
  if (Table* table = tableOf(guest.mid)) table->handleMessage(guest.mid, param);
}

void Lobby::refuse(Client& guest, int command) {
  using Error = server::LoginRoomErr;
  if (command == HALL_CLIENT_COMMAND_LOGIN)
    answer(guest, server::LoginErr{1, "登录游戏服务器失败，请重新登录"});
  if (command == HALL_CLIENT_COMMAND_JOIN_GAME2) answer(guest, server::JoinGame2{});
  if (command == CLIENT_COMMAND_READY) answer(guest, server::NotEnoughMoney{});
  if (command == CLIENT_COMMAND_OUTCARD || command == CLIENT_COMMAND_TAKE_OPERATION)
    answer(guest, server::InvalidOperation{});
  if (command == CLIENT_COMMAND_LOGIN) answer(guest, Error{Error::kERROR_USER_NOT_LOGIN_TABLE});
}

void Lobby::forget(Client& guest) {
  auto known = m_clients.find(guest.mid);
  if (known == m_clients.end() || known->second != &guest) return;
  m_clients.erase(known);
  if (Table* table = tableOf(guest.mid)) table->onDisconnect(guest.mid);
  m_friends.announce(guest.mid, FRIEND_CMD_LOGOUT);
  guest.mid = 0;
}

void Lobby::logIn(Client& guest, const client::Login& login) {
  if (!m_accounts.find(login.uid)) return refuse(guest, login.command);
  forget(guest);
  if (auto elsewhere = m_clients.find(login.uid); elsewhere != m_clients.end()) {
    Client& other = *elsewhere->second;
    forget(other);
    other.sendPacket(emptyPacket(HALL_SERVER_COMMAND_KICK_OUT));
    other.hangUp();
  }
  guest.mid = login.uid;
  m_clients[guest.mid] = &guest;
  server::LoginSuccess welcome;
  if (const Table* table = tableOf(guest.mid)) {
    welcome.isInGame = 1;
    welcome.table = addressOf(*table);
  }
  answer(guest, welcome);
  m_friends.announce(guest.mid, FRIEND_CMD_LOGIN);
}

// All house players count as present at every level.
void Lobby::countPlayers(Client& guest, const client::RoomLeverNum& request) const {
  server::RoomLeverNum reply;
  for (const int level : request.levels) {
    int online = std::size(kRobotPlayers);
    for (const Table& table : m_tables)
      if (table.level().level == level) online += table.people();
    reply.levels.push_back({level, online});
  }
  answer(guest, reply);
}

// If the player's hand is still running, he returns to it, whichever level he has asked for.
void Lobby::findTable(Client& guest, const client::JoinGame2& request) {
  Table* former = tableOf(guest.mid);
  if (former && former->isPlaying()) return answer(guest, server::JoinGame2{addressOf(*former)});
  const RoomLevel* level = findRoomLevel(request.level);
  if (!level || m_accounts.find(guest.mid)->money < level->leastCoins) return refuse(guest, request.command);
  if (former) former->standUp(guest.mid);
  Table& table = tableWithRoom(*level);
  table.reserveSeat(guest.mid);
  answer(guest, server::JoinGame2{addressOf(table)});
}

// Prefers a table where there are people already.
Table& Lobby::tableWithRoom(const RoomLevel& level) {
  for (Table& table : m_tables)
    if (&table.level() == &level && table.hasRoom() && !table.isDeserted()) return table;
  return openTable(level);
}

Table& Lobby::openTable(const RoomLevel& level) {
  return m_tables.emplace_back(m_tableContext, ++m_lastRoomId, level, m_now);
}

void Lobby::sitDown(Client& guest, const client::LoginRoom& login) {
  using Error = server::LoginRoomErr;
  const Account& player = *m_accounts.find(guest.mid);
  if (login.mid != guest.mid) return answer(guest, Error{Error::kERROR_USERKEY});
  if (login.key != player.mtkey) return answer(guest, Error{Error::kERROR_MTKEY});
  auto table = std::ranges::find(m_tables, login.roomid, &Table::roomId);
  if (table == m_tables.end()) return answer(guest, Error{Error::kERROR_TABLE_NOT_EXIST});
  if (!table->hasSeatFor(guest.mid) && !joinFriend(guest.mid, *table))
    return answer(guest, Error{Error::kERROR_NO_EMPTY_SEAT});
  if (table->isPlaying() || player.money >= table->level().leastCoins)
    return table->sitDown(guest.mid, login.userInfo);
  table->standUp(guest.mid);
  answer(guest, Error{Error::kERROR_NOT_ENOUCH_MONEY});
}

// Keeps a seat for a player who follows a friend to this table, or whom a friend has invited.
bool Lobby::joinFriend(int mid, Table& table) {
  if (tableOf(mid) || !table.hasRoom() || !m_friends.hasFriendAt(mid, table)) return false;
  table.reserveSeat(mid);
  return true;
}

void Lobby::leaveTable(Client& guest) {
  if (Table* table = tableOf(guest.mid)) table->standUp(guest.mid);
  answer(guest, server::LogoutSuccess{});
}

void Lobby::sendBalances(Client& guest) {
  if (const Table* table = tableOf(guest.mid)) return answer(guest, table->balances());
  answer(guest, server::NewMoney{{{guest.mid, m_accounts.find(guest.mid)->money, 0}}});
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
  auto guest = m_clients.find(mid);
  if (guest != m_clients.end()) guest->second->sendPacket(packet);
}

Table* Lobby::tableOf(int mid) {
  auto table = std::ranges::find_if(m_tables, [mid](const Table& it) { return it.hasSeatFor(mid); });
  return table == m_tables.end() ? nullptr : &*table;
}

RoomAddr Lobby::addressOf(const Table& table) const {
  return {kStandinAddress, m_port, table.roomId()};
}
