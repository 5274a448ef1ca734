#include "rules/SettlementRecords.h"

#include "rules/OperatType.h"

namespace rules {

namespace {

int huTypeOf(const WinResult& win) {
  return win.operation == ZI_MO ? 2 : 1;
}
int fangPaoOf(const WinResult& win) {
  return win.operation == ZI_MO ? 0 : win.payers.front().seat;
}

void tellWin(const WinResult& win, StopRoundRecord::SeatResult& seat) {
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

StopRoundRecord::SeatResult seatResultOf(const SingleGamePlayer& player, const HandResult& result) {
  StopRoundRecord::SeatResult seat;
  seat.userId = player.seatid;
  seat.winMoney = result.winMoney(player.seatid);
  seat.gfxyMoney = result.gfxyMoney(player.seatid);
  seat.isHuaZhu = player.ishuazhu;
  for (const HuaZhuResult& check : result.huaZhu) {
    if (check.payer == player.seatid) seat.huZhuUid.push_back(check.seat);
  }
  seat.huaZhuCount = static_cast<int>(seat.huZhuUid.size());
  for (const DaJiaoResult& check : result.daJiao) {
    if (check.payer != player.seatid) continue;
    seat.dajiaoUid.push_back(check.seat);
    seat.dajiaoFanNum.push_back(check.fan);
    seat.dajiaoMoneyNum.push_back(check.money);
  }
  seat.dajiaoCount = static_cast<int>(seat.dajiaoUid.size());
  seat.isDaJiao = seat.dajiaoCount > 0;
  seat.turnMoney = seat.winMoney + seat.gfxyMoney + result.money(player.seatid);
  seat.totalMoney = player.profile.userMoney + seat.turnMoney;
  seat.cardList = player.hand.handcard.inOrder();
  seat.cardNum = static_cast<int>(seat.cardList.size());
  return seat;
}

}  // namespace

HuToTableRecord::NormalInfo normalInfoOf(const WinResult& win) {
  HuToTableRecord::NormalInfo info;
  info.userId = win.seat;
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
  return info;
}

GfxyToTable gfxyToTableOf(const KongResult& kong) {
  GfxyToTable record;
  record.userId = kong.seat;
  record.gangType = kong.operation == AN_KONG ? 2 : 1;
  record.userMoney = kong.total();
  for (const Payment& payer : kong.payers) record.userList.push_back({payer.seat, -payer.money});
  return record;
}

StopRoundRecord stopRoundRecordOf(const Players& players, const HandResult& result) {
  StopRoundRecord record;
  record.resuleInfoList.reserve(4);
  for (const WinResult& win : result.wins) {
    tellWin(win, record.resuleInfoList.emplace_back(seatResultOf(players[win.seat], result)));
  }
  for (const SingleGamePlayer& player : players) {
    if (!player.ishu) record.resuleInfoList.push_back(seatResultOf(player, result));
  }
  return record;
}

}  // namespace rules
