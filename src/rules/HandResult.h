#pragma once

#include <vector>

#include "rules/HandType.h"
#include "rules/SingleGamePlayer.h"

namespace rules {

struct Payment {
  int seat;  // who pays
  Coins money;
};

// The payments for a kong, which players call wind and rain.
struct KongResult {
  int seat;
  int operation;
  std::vector<Payment> payers{};
  bool isPaid = true;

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
  bool GSKaiHua = false;     // self-drawn on the replacement tile of a kong
  bool GSPao = false;        // won on a tile discarded right after a kong
  bool QiangGangHu = false;  // won by robbing a kong
  Coins hjzyMoney = 0;       // call transfer: the discarder's kong money, included in `payers`
  std::vector<Payment> payers{};

  int fan() const { return type->fan + genCount + GangCount + GSKaiHua + GSPao + QiangGangHu; }
  Coins total() const;
  Coins winMoney() const { return total() - hjzyMoney; }
};

// What a flower pig pays another seat because he still holds all three suits at the end.
struct HuaZhuResult {
  int seat;
  int payer;
  Coins money;
};

// Paid to a seat that is one tile from winning, by a seat that is not. `fan`: the receiver's best win.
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

  // The seat's gain or loss in the whole hand.
  Coins turnMoney(int seat) const { return winMoney(seat) + gfxyMoney(seat) + money(seat); }

  // What the seat's wins brought, without call transfers.
  Coins winMoney(int seat) const;
  // What kongs brought or cost the seat: wind, rain and call transfers.
  Coins gfxyMoney(int seat) const;
  // The call transfers alone: kong money passed on to the seat, less what the seat passed on.
  Coins hjzyMoney(int seat) const;
  // All other payments: for the wins of others, and for the two checks at the end (huaZhu and daJiao).
  Coins money(int seat) const;
};

}  // namespace rules
