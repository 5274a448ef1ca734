#pragma once

#include "rules/HandResult.h"
#include "rules/Players.h"

namespace rules {

// What has just happened at the table, as far as it changes the value of a win.
struct Situation {
  bool canTDhu = true;  // the opening: only the dealer has drawn, and nobody has claimed anything
  int lastOperaSeatId = 0;
  int lastOperaType = 0;  // the last claim or kong; cleared when another seat discards

  void noteDiscard(int seat) {
    if (seat != lastOperaSeatId) lastOperaType = 0;
    lastOperaSeatId = seat;
  }
};

// Works out who pays whom in a hand. All amounts are multiples of the base stake.
class Settlement {
 public:
  Settlement(Players& players, Coins di) : m_players(players), m_di(di) {}

  // Adds a kong and its payments. `from` has discarded the fourth tile, or is `seat` itself.
  const KongResult& addKong(int seat, int operation, int from);

  // Adds a win, after which the seat is out of the hand. `from` is the seat that discarded the tile or made
  // the robbed kong; the tile is added to the winner's hand.
  const WinResult& addWin(int seat, int operation, CardValue card, int from, const Situation& situation);

  // When the wall is empty: seats with all three suits pay first, then those more than one tile from winning.
  void chaHuaZhu();
  void chaDaJiao();

  const HandResult& getResult() const { return m_result; }
  void clear() { m_result = {}; }

 private:
  std::vector<Payment> everyOtherPays(int seat, Coins money) const;
  Coins worthOf(int fan) const { return m_di << (fan - 1); }

  Players& m_players;
  Coins m_di;
  HandResult m_result;
};

}  // namespace rules
