#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/Player.h"
#include "engine/Object.h"

// The own player, always the same object, and the others at the table. Keep the others by id: whoever leaves
// is deleted at once.
class PlayerManager : public Single<PlayerManager> {
 public:
  PlayerManager();

  Player& myself() { return *m_playerList.front(); }
  // Everybody, the own player first.
  const std::vector<std::unique_ptr<Player>>& playerList() const { return m_playerList; }

  // Takes the place of another player with the same id. The own id gives the own record, unchanged.
  Player& addPlayer(Player player);
  Player& parseNetPlayerData(int userId, int netSeat, bool ready, const std::string& userinfo,
                             Coins entryMoney);

  // None when nobody is there.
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

// The own player.
inline Player& myself() {
  return PlayerManager::getInstance().myself();
}
