#include "tiles/TileSkins.h"

#include "data/PlayerManager.h"
#include "tiles/TableTiles.h"

TileSkins currentTileSkins() {
  TileSkins skins{};
  for (const LocalSeat seat : kLocalSeats) {
    const Player* player = PlayerManager::getInstance().getPlayerBySeat(seat);
    skins[seat] =
        player && (myself().checkVipStatu(Player::VIP_MZZ) || player->checkVipStatu(Player::VIP_MZZ));
  }
  return skins;
}
