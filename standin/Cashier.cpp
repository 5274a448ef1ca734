#include "standin/Cashier.h"

#include <algorithm>

#include "rules/OperatType.h"
#include "rules/SettlementRecords.h"

namespace online {

using rules::HandResult;
using rules::WinResult;
using server::StopRoundRecord2;

namespace {

std::string fanText(int fan) {
  return std::to_string(fan) + "番";
}

std::vector<std::string> extraFansOf(const WinResult& win) {
  std::vector<std::string> texts;
  if (win.GSKaiHua) texts.push_back("杠上花1番");
  if (win.GSPao) texts.push_back("杠上炮1番");
  if (win.QiangGangHu) texts.push_back("抢杠胡1番");
  if (win.genCount) texts.push_back("根" + fanText(win.genCount));
  if (win.GangCount) texts.push_back("杠" + fanText(win.GangCount));
  return texts;
}

}  // namespace

int64_t Cashier::takeFee(int seat, int64_t fee) {
  const int64_t paid = std::min(fee, m_table.coinsOf(seat));
  m_table.addCoins(seat, -paid);
  return paid;
}

int64_t Cashier::transfer(int payer, int receiver, int64_t due) {
  const int64_t paid = takeFee(payer, due);
  m_table.addCoins(receiver, paid);
  return paid;
}

server::GfxyToTable Cashier::payKong(int seat, int operation, int from) {
  rules::KongResult& kong = m_paid.kongs.emplace_back(m_settlement.addKong(seat, operation, from));
  for (rules::Payment& payer : kong.payers) payer.money = transfer(payer.seat, kong.seat, payer.money);

  server::GfxyToTable record = rules::gfxyToTableOf(kong);
  record.userId = m_table.midOf(kong.seat);
  for (size_t i = 0; i < kong.payers.size(); ++i)
    record.userList[i].userId = m_table.midOf(kong.payers[i].seat);
  return record;
}

server::HuToTableRecord2::Win Cashier::payWin(int seat, int operation, int card, int from,
                                              const rules::Situation& situation) {
  WinResult& win = m_paid.wins.emplace_back(m_settlement.addWin(seat, operation, card, from, situation));
  // Pays the win first. A discarder who has just made a kong then passes on what he was really paid for it.
  for (rules::Payment& payer : win.payers)
    payer.money = transfer(payer.seat, win.seat, payer.money - win.hjzyMoney);
  if (win.GSPao) {
    win.hjzyMoney = transfer(from, win.seat, m_paid.kongs.back().total());
    win.payers.front().money += win.hjzyMoney;
  }

  server::HuToTableRecord2::Win record{.mid = m_table.midOf(win.seat),
                                       .huType = rules::huTypeOf(win),
                                       .huCard = card,
                                       .paiTypeStr = win.type->name,
                                       .paiTypeFanShu = win.type->fan,
                                       .extraFanStr = extraFansOf(win),
                                       .totalFanShu = win.fan(),
                                       .isQiangGangHu = win.QiangGangHu,
                                       .hjzy = win.hjzyMoney,
                                       .winMoney = win.winMoney()};
  for (const rules::Payment& payer : win.payers)
    record.beHu.push_back({m_table.midOf(payer.seat), -payer.money});
  return record;
}

void Cashier::payPenalties() {
  m_settlement.chaHuaZhu();
  m_settlement.chaDaJiao();
  const HandResult& due = m_settlement.getResult();
  for (size_t i = 0; i < due.kongs.size(); ++i) {
    if (due.kongs[i].isPaid) continue;
    for (rules::Payment& payer : m_paid.kongs[i].payers)
      payer.money -= transfer(due.kongs[i].seat, payer.seat, payer.money);
  }
  m_paid.huaZhu = due.huaZhu;
  m_paid.daJiao = due.daJiao;
  for (auto& check : m_paid.huaZhu) check.money = transfer(check.payer, check.seat, check.money);
  for (auto& check : m_paid.daJiao) check.money = transfer(check.payer, check.seat, check.money);
}

std::vector<int> Cashier::markBankrupts() {
  std::vector<int> mids;
  for (int seat = 0; seat < kSeats; ++seat) {
    if (m_isBankrupt[seat] || m_table.coinsOf(seat) > 0) continue;
    m_isBankrupt[seat] = true;
    mids.push_back(m_table.midOf(seat));
  }
  return mids;
}

std::vector<server::ReconnectSuccess::Win> Cashier::winsOf(int seat) const {
  std::vector<server::ReconnectSuccess::Win> wins;
  for (const WinResult& win : m_paid.wins)
    if (win.seat == seat) wins.push_back({rules::huTypeOf(win), win.type->paiType, win.huCard});
  return wins;
}

StopRoundRecord2 Cashier::statement() const {
  const HandResult& due = m_settlement.getResult();
  StopRoundRecord2 record;
  for (int seat = 0; seat < kSeats; ++seat) record.playerList.push_back(statementOf(seat));
  for (size_t i = 0; i < m_paid.huaZhu.size(); ++i) {
    const rules::HuaZhuResult& check = m_paid.huaZhu[i];
    record.huazhuList.push_back(
        {m_table.midOf(check.seat), m_table.midOf(check.payer), due.huaZhu[i].money, check.money});
  }
  for (size_t i = 0; i < m_paid.daJiao.size(); ++i) {
    const rules::DaJiaoResult& check = m_paid.daJiao[i];
    record.dajiaoList.push_back(
        {m_table.midOf(check.seat), m_table.midOf(check.payer), check.fan, due.daJiao[i].money, check.money});
  }
  return record;
}

// `hjzyMoney`, the kong money that a discarder passed on to a winner, is part of `gfxyMoney`. The money of
// the win leaves it out, so that `turnMoney` counts it only once.
StopRoundRecord2::Player Cashier::statementOf(int seat) const {
  const HandResult& due = m_settlement.getResult();
  StopRoundRecord2::Player player{.mid = m_table.midOf(seat),
                                  .seatId = seat,
                                  .tempGfxyMoney = due.gfxyMoney(seat),
                                  .gfxyMoney = m_paid.gfxyMoney(seat),
                                  .tempHjzyMoney = due.hjzyMoney(seat),
                                  .hjzyMoney = m_paid.hjzyMoney(seat),
                                  .tempTurnMoney = due.turnMoney(seat),
                                  .turnMoney = m_paid.turnMoney(seat),
                                  .totalMoney = m_table.coinsOf(seat)};
  for (size_t i = 0; i < m_paid.wins.size(); ++i)
    if (m_paid.wins[i].seat == seat) player.huInfo.push_back(statementOf(m_paid.wins[i], due.wins[i]));
  return player;
}

StopRoundRecord2::Win Cashier::statementOf(const WinResult& paid, const WinResult& due) const {
  StopRoundRecord2::Win win{.huType = rules::huTypeOf(paid),
                            .huCard = paid.huCard,
                            .isQiangGangHu = paid.QiangGangHu,
                            .paiTypeStr = paid.type->name + fanText(paid.type->fan),
                            .paiTypeFan = paid.type->fan,
                            .extraTypeStr = extraFansOf(paid),
                            .totalFanShu = paid.fan(),
                            .tempWinMoney = due.winMoney(),
                            .winMoney = paid.winMoney()};
  for (size_t i = 0; i < paid.payers.size(); ++i) {
    win.beHu.push_back({m_table.midOf(paid.payers[i].seat), due.hjzyMoney - due.payers[i].money,
                        paid.hjzyMoney - paid.payers[i].money});
  }
  return win;
}

}  // namespace online
