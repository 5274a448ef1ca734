#pragma once

#include "data/PlayerManager.h"
#include "hub/Services.h"

// Returns whether the player has this VIP right. If not, the banner says how to get it.
inline bool demandVip(Player::VipRight right) {
  if (myself().checkVipStatu(right)) return true;
  showMsg("充值成为vip,使用诸多特权！");
  return false;
}
