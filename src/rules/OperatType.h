#pragma once

#include <initializer_list>

namespace rules {

// What a seat may do with a tile. An `int` of operations may hold several.
enum OperatType {
  GUO = 0,                // pass
  PUNG = 0x008,           // peng on a discard
  PUNG_KONG = 0x010,      // kong on a discard
  QIANG = 0x040,          // win on a discard
  QIANG_GANG_HU = 0x080,  // win by robbing an added kong
  AN_KONG = 0x200,        // concealed kong
  BU_KONG = 0x400,        // the fourth tile added to the seat's peng
  ZI_MO = 0x800,          // self-drawn win
};

inline constexpr int kWins = ZI_MO | QIANG | QIANG_GANG_HU;

constexpr bool operatorValueHasHu(int operations) {
  return operations & kWins;
}
constexpr bool operatorValueHasGang(int operations) {
  return operations & (PUNG_KONG | AN_KONG | BU_KONG);
}
constexpr bool operatorValueHasPeng(int operations) {
  return operations & PUNG;
}

// A win goes before a kong, and a kong before a peng.
constexpr int priorityOf(int operations) {
  if (operatorValueHasHu(operations)) return 4;
  if (operatorValueHasGang(operations)) return 3;
  if (operatorValueHasPeng(operations)) return 2;
  return 0;
}

// Returns the best of these operations, or GUO if there is none.
constexpr OperatType bestOperation(int operations) {
  for (OperatType best : {ZI_MO, QIANG, QIANG_GANG_HU, PUNG_KONG, AN_KONG, BU_KONG, PUNG}) {
    if (operations & best) return best;
  }
  return GUO;
}

// How many of the seat's tiles this peng or kong takes.
constexpr int tilesTakenBy(OperatType meld) {
  return meld == AN_KONG ? 4 : meld == PUNG_KONG ? 3 : meld == BU_KONG ? 1 : 2;
}

}  // namespace rules
