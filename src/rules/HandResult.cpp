#include "rules/HandResult.h"

namespace rules {

namespace {
Coins sumOf(const std::vector<Payment>& payers) {
  Coins sum = 0;
  for (const Payment& payer : payers) sum += payer.money;
  return sum;
}

Coins paidBy(int seat, const std::vector<Payment>& payers) {
  Coins sum = 0;
  for (const Payment& payer : payers) sum += payer.seat == seat ? payer.money : 0;
  return sum;
}
}  // namespace

Coins KongResult::total() const {
  return sumOf(payers);
}
Coins WinResult::total() const {
  return sumOf(payers);
}

Coins HandResult::winMoney(int seat) const {
  Coins money = 0;
  for (const WinResult& win : wins) {
    if (win.seat == seat) money += win.winMoney();
  }
  return money;
}

Coins HandResult::gfxyMoney(int seat) const {
  Coins money = hjzyMoney(seat);
  for (const KongResult& kong : kongs) {
    if (!kong.isPaid) continue;
    money += kong.seat == seat ? kong.total() : -paidBy(seat, kong.payers);
  }
  return money;
}

Coins HandResult::hjzyMoney(int seat) const {
  Coins money = 0;
  for (const WinResult& win : wins) {
    if (win.seat == seat) money += win.hjzyMoney;
    if (paidBy(seat, win.payers)) money -= win.hjzyMoney;
  }
  return money;
}

Coins HandResult::money(int seat) const {
  Coins money = 0;
  for (const WinResult& win : wins) {
    const Coins paid = paidBy(seat, win.payers);
    if (paid) money -= paid - win.hjzyMoney;
  }
  for (const HuaZhuResult& check : huaZhu)
    money += check.money * ((check.seat == seat) - (check.payer == seat));
  for (const DaJiaoResult& check : daJiao)
    money += check.money * ((check.seat == seat) - (check.payer == seat));
  return money;
}

}  // namespace rules
