#pragma once
#include <array>
#include <vector>

#include "rules/Settlement.h"
#include "standin/Chairs.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

namespace online {

// The money of an online hand. The rules say what is due; nobody pays more than he has, and every payment
// goes from purse to purse at once. The `temp` amounts of the end record are what was due.
class Cashier {
 public:
  Cashier(Chairs& chairs, rules::Players& players, int64_t stake)
      : m_chairs(chairs), m_settlement(players, stake) {}

  // What the seat has paid of it.
  int64_t takeFee(int seat, int64_t fee);
  // `from` is the seat that the tile came from, or the seat itself.
  server::GfxyToTable payKong(int seat, int operation, int from);
  server::HuToTableRecord2::Win payWin(int seat, int operation, int card, int from,
                                       const rules::Situation& situation);
  // When the wall has run out: flower pigs and unready seats pay, and the latter return their kong money.
  void payChecks();

  // The ids of those whose purse is empty, each once in a hand.
  std::vector<int> newlyBankrupt();
  std::vector<server::ReconnectSuccess::Win> winsOf(int seat) const;
  // The end record, without the tiles.
  server::StopRoundRecord2 statement() const;

 private:
  int64_t transfer(int payer, int receiver, int64_t due);
  server::StopRoundRecord2::Player statementOf(int seat) const;
  server::StopRoundRecord2::Win statementOf(const rules::WinResult& paid, const rules::WinResult& due) const;

  Chairs& m_chairs;
  rules::Settlement m_settlement;  // what was due
  rules::HandResult m_paid;        // entry for entry, what was paid of it
  std::array<bool, kSeats> m_isBankrupt{};
};

}  // namespace online
