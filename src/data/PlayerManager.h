#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/Player.h"
#include "engine/Object.h"

// The player at this television, always the same object, and the others at his table. Refer to the others by
// id, not by pointer: a player who leaves is deleted at once.
class PlayerManager : public Single<PlayerManager> {
 public:
  PlayerManager();

  Player& myself() { return *m_playerList.front(); }
  // Everybody at the table; myself() is first.
  const std::vector<std::unique_ptr<Player>>& playerList() const { return m_playerList; }

  // Adds a player, or replaces the one with this id. If it is the id of myself(), only returns myself().
  Player& addPlayer(Player player);
  Player& parseNetPlayerData(int userId, int netSeat, bool ready, const std::string& userinfo,
                             Coins entryMoney);

  // nullptr or nullopt if there is no such player.
  Player* getPlayerById(int mid) const;
  Player* getPlayerBySeat(LocalSeat seat) const;
  std::optional<LocalSeat> getLocalSeatIdByMid(int mid) const;

  std::vector<Player*> getReadyPlayerList() const;
  int getHuPlayerNum() const;

  void removePlayerByMid(int mid);
  void removeOtherPlay();

 private:
  std::vector<std::unique_ptr<Player>> m_playerList;
};

inline PlayerManager& players() {
  return PlayerManager::getInstance();
}

// The player at this television.
inline Player& myself() {
  return PlayerManager::getInstance().myself();
}
