#pragma once
#include <array>
#include <vector>

#include "rules/Settlement.h"
#include "standin/TableSeats.h"
#include "wire/SettlementMessages.h"
#include "wire/TableMessages.h"

namespace online {

// The coins of an online hand. The rules say what is due, but nobody pays more than he has. Each payment is
// made at once. In the end record, the `temp` amounts are what was due.
class Cashier {
 public:
  Cashier(TableSeats& table, rules::Players& players, int64_t stake)
      : m_table(table), m_settlement(players, stake) {}

  // Returns how much of the fee the seat could pay.
  int64_t takeFee(int seat, int64_t fee);
  // `from` is the seat that the tile came from, or `seat` if it has drawn the tile.
  server::GfxyToTable payKong(int seat, int operation, int from);
  server::HuToTableRecord2::Win payWin(int seat, int operation, int card, int from,
                                       const rules::Situation& situation);
  // Makes the payments due when the wall is empty. Seats that have won pay nothing. A seat with all three
  // suits pays. A seat that is more than one tile from winning pays too, and gives its kong money back.
  void payPenalties();

  // Returns the ids of the players who have no coins left, each only once in a hand.
  std::vector<int> markBankrupts();
  std::vector<server::ReconnectSuccess::Win> winsOf(int seat) const;
  // The end record, without the tiles.
  server::StopRoundRecord2 statement() const;

 private:
  int64_t transfer(int payer, int receiver, int64_t due);
  server::StopRoundRecord2::Player statementOf(int seat) const;
  server::StopRoundRecord2::Win statementOf(const rules::WinResult& paid, const rules::WinResult& due) const;

  TableSeats& m_table;
  rules::Settlement m_settlement;  // what was due
  rules::HandResult m_paid;        // the same entries, with what was really paid
  std::array<bool, kSeats> m_isBankrupt{};
};

}  // namespace online
