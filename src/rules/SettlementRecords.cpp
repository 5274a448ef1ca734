#include "rules/SettlementRecords.h"

#include "rules/OperatType.h"

namespace rules {

namespace {
int fangPaoOf(const WinResult& win) {
  return win.operation == ZI_MO ? 0 : idOf(win.payers.front().seat);
}

void writeWin(const WinResult& win, server::StopRoundRecord::Seat& seat) {
  seat.isHu = 1;
  seat.huType = huTypeOf(win);
  seat.huCard = win.huCard;
  seat.fangPaoUserId = fangPaoOf(win);
  seat.isGangShangPao = win.GSPao;
  seat.isQiangGangHu = win.QiangGangHu;
  seat.isGangShangKaiHua = win.GSKaiHua;
  seat.paiType = win.type->paiType;
  seat.fanNum = win.type->fan;
  seat.siZhangNum = win.genCount;
  seat.gangShangNum = win.GangCount;
}

server::StopRoundRecord::Seat seatResultOf(const SingleGamePlayer& player, const HandResult& result) {
  server::StopRoundRecord::Seat seat;
  seat.userId = idOf(player.seatid);
  seat.winMoney = result.winMoney(player.seatid);
  seat.gfxyMoney = result.gfxyMoney(player.seatid);
  seat.hjzyMoney = result.hjzyMoney(player.seatid);
  seat.isHuaZhu = player.ishuazhu;
  for (const HuaZhuResult& check : result.huaZhu) {
    if (check.payer == player.seatid) seat.huZhuUid.push_back(idOf(check.seat));
  }
  for (const DaJiaoResult& check : result.daJiao) {
    if (check.payer != player.seatid) continue;
    seat.dajiaoUid.push_back(idOf(check.seat));
    seat.dajiaoFanNum.push_back(check.fan);
    seat.dajiaoMoneyNum.push_back(int(check.money));
  }
  seat.isDaJiao = !seat.dajiaoUid.empty();
  seat.turnMoney = result.turnMoney(player.seatid);
  seat.totalMoney = player.moneyAfter(seat.turnMoney);
  seat.cardList = player.hand.handcard.inOrder();
  return seat;
}
}  // namespace

int huTypeOf(const WinResult& win) {
  return win.operation == ZI_MO ? server::SelfDrawn : server::WonOnDiscard;
}

server::HuToTableRecord::Win normalInfoOf(const WinResult& win) {
  server::HuToTableRecord::Win info;
  info.userId = idOf(win.seat);
  info.huType = huTypeOf(win);
  info.fanNum = win.type->fan;
  info.isGangShangPao = win.GSPao;
  info.isQiangGangHu = win.QiangGangHu;
  info.isGangShangKaiHua = win.GSKaiHua;
  info.genNum = win.genCount;
  info.gangNum = win.GangCount;
  info.paiType = win.type->paiType;
  info.huCard = win.huCard;
  info.fangPaoUserID = fangPaoOf(win);
  info.hjzyMoney = win.hjzyMoney;
  for (const Payment& payer : win.payers) info.beHu.push_back({idOf(payer.seat), -payer.money});
  info.winMoney = win.winMoney();
  return info;
}

server::GfxyToTable gfxyToTableOf(const KongResult& kong) {
  server::GfxyToTable record;
  record.userId = idOf(kong.seat);
  record.gangType = kong.operation == AN_KONG ? server::GfxyToTable::Rain : server::GfxyToTable::Wind;
  record.ziGang = kong.operation == PUNG_KONG;
  record.userMoney = kong.total();
  for (const Payment& payer : kong.payers) record.userList.push_back({idOf(payer.seat), -payer.money});
  return record;
}

server::StopRoundRecord stopRoundRecordOf(const Players& players, const HandResult& result) {
  server::StopRoundRecord record;
  record.resuleInfoList.reserve(4);
  for (const WinResult& win : result.wins) {
    writeWin(win, record.resuleInfoList.emplace_back(seatResultOf(players[win.seat], result)));
  }
  for (const SingleGamePlayer& player : players) {
    if (!player.ishu) record.resuleInfoList.push_back(seatResultOf(player, result));
  }
  return record;
}

}  // namespace rules
