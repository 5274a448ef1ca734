#include "tiles/TileSkins.h"

#include "data/PlayerManager.h"

TileSkins needToShowVipCards() {
  TileSkins skins{};
  for (const LocalSeat seat : {kSeatMine, kSeatRight, kSeatTop, kSeatLeft}) {
    const Player* player = PlayerManager::getInstance().getPlayerBySeat(seat);
    skins[seat] =
        player && (myself().checkVipStatu(Player::VIP_MZZ) || player->checkVipStatu(Player::VIP_MZZ));
  }
  return skins;
}
