#include "rules/Settlement.h"

#include "rules/OperatType.h"

namespace rules {

namespace {
constexpr int kHuaZhuStakes = 16;
constexpr int kOpeningStakes = 32;

// `canTDhu` is true only for the dealer's first draw and first discard.
Opening openingOf(int operation, const Situation& situation) {
  if (!situation.canTDhu) return Opening::kNone;
  return operation == ZI_MO ? Opening::kHeavenly : Opening::kEarthly;
}
}  // namespace

std::vector<Payment> Settlement::everyOtherPays(int seat, Coins money) const {
  std::vector<Payment> payers;
  for (const SingleGamePlayer& player : m_players) {
    if (player.seatid != seat && !player.ishu) payers.push_back({player.seatid, money});
  }
  return payers;
}

const KongResult& Settlement::addKong(int seat, int operation, int from) {
  KongResult kong{seat, operation};
  if (operation == PUNG_KONG) kong.payers = {{from, 2 * m_di}};
  if (operation == AN_KONG) kong.payers = everyOtherPays(seat, 2 * m_di);
  if (operation == BU_KONG) kong.payers = everyOtherPays(seat, m_di);
  return m_result.kongs.emplace_back(std::move(kong));
}

const WinResult& Settlement::addWin(int seat, int operation, CardValue card, int from,
                                    const Situation& situation) {
  SingleGamePlayer& winner = m_players[seat];
  const bool selfDrawn = operation == ZI_MO;
  const bool afterKong = operatorValueHasGang(situation.lastOperaType);
  if (!selfDrawn) winner.plusCard(card);

  WinResult win{seat, operation, card};
  win.type = &paiTypeWhenHu(winner.hand, openingOf(operation, situation));
  win.genCount = winner.hand.getGenNum();
  win.GangCount = winner.hand.getGangNum();
  win.GSKaiHua = selfDrawn && afterKong && situation.lastOperaSeatId == seat;
  win.GSPao = operation == QIANG && afterKong && situation.lastOperaSeatId == from;
  win.QiangGangHu = operation == QIANG_GANG_HU;
  if (win.type->isNamedAfterRoot) --win.genCount;
  // The call transfer: a win on the discard after a kong also earns that kong's money.
  if (win.GSPao) win.hjzyMoney = m_result.kongs.back().total();

  Coins money = worthOf(win.fan());
  if (situation.canTDhu) {
    win.genCount = 0;
    money = kOpeningStakes * m_di;
  } else if (selfDrawn) {
    money += m_di;
  } else {
    money += win.hjzyMoney;
  }
  win.payers = selfDrawn ? everyOtherPays(seat, money) : std::vector<Payment>{{from, money}};
  winner.ishu = true;
  return m_result.wins.emplace_back(std::move(win));
}

void Settlement::chaHuaZhu() {
  for (SingleGamePlayer& player : m_players) {
    if (!player.ishu) player.ishuazhu = player.isHuaZhu();
  }
  for (const SingleGamePlayer& pig : m_players) {
    if (!pig.ishuazhu) continue;
    for (const SingleGamePlayer& other : m_players) {
      if (other.ishu || other.ishuazhu) continue;
      m_result.huaZhu.push_back({other.seatid, pig.seatid, kHuaZhuStakes * m_di});
    }
  }
}

void Settlement::chaDaJiao() {
  for (SingleGamePlayer& player : m_players) {
    if (!player.ishu && !player.ishuazhu) player.isdajiao = player.isDaJiao();
  }
  for (const SingleGamePlayer& payer : m_players) {
    if (!payer.isdajiao) continue;
    for (const SingleGamePlayer& ready : m_players) {
      if (ready.ishu || ready.ishuazhu || ready.isdajiao) continue;
      m_result.daJiao.push_back(
          {ready.seatid, payer.seatid, ready.dajiaoMaxFan, worthOf(ready.dajiaoMaxFan)});
    }
  }
  // Seats that fail this check also lose the money for their kongs.
  for (KongResult& kong : m_result.kongs) kong.isPaid = !m_players[kong.seat].isdajiao;
}

}  // namespace rules
