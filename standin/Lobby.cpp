#include "standin/Lobby.h"

#include <algorithm>

#include "wire/ServerMessages.h"

namespace {

constexpr char kAddress[] = "127.0.0.1";

template <class Message>
void answer(Guest& guest, const Message& message) {
  guest.say(packetOf(message).value());
}

}  // namespace

void Lobby::hear(Guest& guest, int command, const ClientCmdParam& param) {
  if (command == HALL_CLIENT_COMMAND_SYNC) return guest.say(emptyPacket(HALL_SERVER_COMMAND_SYNC));
  if (auto* login = std::get_if<client::Login>(&param)) return logIn(guest, *login);
  if (guest.mid == 0) return refuse(guest, command);
  if (auto* request = std::get_if<client::RoomLeverNum>(&param)) return countPlayers(guest, *request);
  if (auto* request = std::get_if<client::JoinGame2>(&param)) return findTable(guest, *request);
  if (auto* login = std::get_if<client::LoginRoom>(&param)) return sitDown(guest, *login);
  if (command == CLIENT_COMMAND_LOGOUT) return leaveTable(guest);
  if (command == CLIENT_COMMAND_GET_NEW_MONEY) return tellBalances(guest);
  auto room = roomOf(guest.mid);
  if (room != m_rooms.end()) room->second.table->hear(guest.mid, command, param);
}

void Lobby::refuse(Guest& guest, int command) {
  using Error = server::LoginRoomErr;
  if (command == HALL_CLIENT_COMMAND_LOGIN)
    answer(guest, server::LoginErr{1, "登录游戏服务器失败，请重新登录"});
  if (command == HALL_CLIENT_COMMAND_JOIN_GAME2) answer(guest, server::JoinGame2{});
  if (command == CLIENT_COMMAND_LOGIN) answer(guest, Error{Error::kERROR_USER_NOT_LOGIN_TABLE});
}

void Lobby::forget(Guest& guest) {
  auto known = m_guests.find(guest.mid);
  if (known == m_guests.end() || known->second != &guest) return;
  m_guests.erase(known);
  auto room = roomOf(guest.mid);
  if (room != m_rooms.end() && !room->second.table->keepsSeat(guest.mid)) m_rooms.erase(room);
  guest.mid = 0;
}

void Lobby::logIn(Guest& guest, const client::Login& login) {
  if (!m_accounts.find(login.uid)) return refuse(guest, login.command);
  forget(guest);
  if (auto elsewhere = m_guests.find(login.uid); elsewhere != m_guests.end()) {
    Guest& other = *elsewhere->second;
    forget(other);
    other.say(emptyPacket(HALL_SERVER_COMMAND_KICK_OUT));
    other.hangUp();
  }
  guest.mid = login.uid;
  m_guests[guest.mid] = &guest;
  server::LoginSuccess welcome;
  if (auto room = roomOf(guest.mid); room != m_rooms.end()) {
    welcome.isInGame = 1;
    welcome.table = {kAddress, m_port, room->first};
  }
  answer(guest, welcome);
}

// Everyone who was shown to a table plays there with three of the house.
void Lobby::countPlayers(Guest& guest, const client::RoomLeverNum& request) const {
  server::RoomLeverNum reply;
  for (int level : request.levels) {
    auto rooms = std::count_if(m_rooms.begin(), m_rooms.end(),
                               [&](const auto& room) { return room.second.level.level == level; });
    reply.levels.push_back({level, static_cast<int>(rooms) * 4});
  }
  answer(guest, reply);
}

void Lobby::findTable(Guest& guest, const client::JoinGame2& request) {
  const RoomLevel* level = findRoomLevel(request.level);
  int64_t money = m_accounts.find(guest.mid)->money;
  if (!level || money < level->leastCoins) return refuse(guest, request.command);
  if (auto former = roomOf(guest.mid); former != m_rooms.end()) m_rooms.erase(former);
  int roomId = ++m_lastRoomId;
  auto table = openTable(roomId, *level, [this](int mid, const std::string& packet) { say(mid, packet); });
  m_rooms.insert({roomId, Room{*level, std::move(table), guest.mid}});
  answer(guest, server::JoinGame2{{kAddress, m_port, roomId}});
}

void Lobby::sitDown(Guest& guest, const client::LoginRoom& login) {
  using Error = server::LoginRoomErr;
  const Account& player = *m_accounts.find(guest.mid);
  if (login.mid != guest.mid) return answer(guest, Error{Error::kERROR_USERKEY});
  if (login.key != player.mtkey) return answer(guest, Error{Error::kERROR_MTKEY});
  auto room = m_rooms.find(login.roomid);
  if (room == m_rooms.end()) return answer(guest, Error{Error::kERROR_TABLE_NOT_EXIST});
  if (room->second.mid != guest.mid) return answer(guest, Error{Error::kERROR_NO_EMPTY_SEAT});
  if (player.money < room->second.level.leastCoins)
    return answer(guest, Error{Error::kERROR_NOT_ENOUCH_MONEY});
  room->second.table->sitDown(player, login.userInfo);
}

void Lobby::leaveTable(Guest& guest) {
  if (auto room = roomOf(guest.mid); room != m_rooms.end()) {
    room->second.table->standUp(guest.mid);
    if (!room->second.table->keepsSeat(guest.mid)) m_rooms.erase(room);
  }
  guest.say(emptyPacket(SERVER_COMMAND_LOGOUT_SUCCESS));
}

void Lobby::tellBalances(Guest& guest) const {
  server::NewMoney reply;
  reply.balances.push_back({guest.mid, m_accounts.find(guest.mid)->money, 0});
  answer(guest, reply);
}

void Lobby::tellCoins(int mid, const std::string& message) {
  const Account& player = *m_accounts.find(mid);
  say(mid, packetOf(server::UpdateInfo{.myId = mid,
                                       .reason = server::UpdateInfo::Coins,
                                       .money = player.money,
                                       .qxcoin = player.talvocoin,
                                       .chips = player.chips,
                                       .msg = message})
               .value());
}

void Lobby::say(int mid, const std::string& packet) const {
  auto guest = m_guests.find(mid);
  if (guest != m_guests.end()) guest->second->say(packet);
}

std::map<int, Lobby::Room>::iterator Lobby::roomOf(int mid) {
  return std::find_if(m_rooms.begin(), m_rooms.end(),
                      [mid](const auto& room) { return room.second.mid == mid; });
}
