#pragma once

#include "data/PlayerManager.h"
#include "hub/Neighbours.h"

// A player who lacks the right is told how to come by it.
inline bool demandVip(Player::VipRight right) {
  if (myself().checkVipStatu(right)) return true;
  showMsg("充值成为vip,使用诸多特权！");
  return false;
}
