#pragma once

#include <vector>

#include "rules/HandType.h"
#include "rules/SingleGamePlayer.h"

namespace rules {

struct Payment {
  int seat;  // who pays
  Coins money;
};

// Wind and rain: what a kong brought its maker.
struct KongResult {
  int seat;
  int operation;
  std::vector<Payment> payers{};
  bool stands = true;

  Coins total() const;
};

// One win, and why it is worth so much.
struct WinResult {
  int seat;
  int operation;
  CardValue huCard;
  const HandType* type = nullptr;
  int genCount = 0;
  int GangCount = 0;
  bool GSKaiHua = false;     // self-drawn on the tile after an own kong
  bool GSPao = false;        // on the tile discarded after a kong
  bool QiangGangHu = false;  // on a robbed kong
  Coins hjzyMoney = 0;       // the part of the payment that was the discarder's kong money
  std::vector<Payment> payers{};

  int fan() const { return type->fan + genCount + GangCount + GSKaiHua + GSPao + QiangGangHu; }
  Coins total() const;
  Coins winMoney() const { return total() - hjzyMoney; }
};

// A flower pig pays a seat that is none.
struct HuaZhuResult {
  int seat;
  int payer;
  Coins money;
};

// A seat that is not ready pays one that is, by the best win it could have made.
struct DaJiaoResult {
  int seat;
  int payer;
  int fan;
  Coins money;
};

// Everything that was won and paid in one hand, each list in the order it happened.
struct HandResult {
  std::vector<KongResult> kongs;
  std::vector<WinResult> wins;
  std::vector<HuaZhuResult> huaZhu;
  std::vector<DaJiaoResult> daJiao;

  // All that the hand brought a seat.
  Coins turnMoney(int seat) const { return winMoney(seat) + gfxyMoney(seat) + money(seat); }

  // By its own wins, but for call transfers.
  Coins winMoney(int seat) const;
  // By kongs: wind, rain and call transfers.
  Coins gfxyMoney(int seat) const;
  // The call transfers of that: kong money handed on to the seat, less what it had to hand on.
  Coins hjzyMoney(int seat) const;
  // By the wins of others, and when flower pigs and unready seats had to pay.
  Coins money(int seat) const;
};

}  // namespace rules
