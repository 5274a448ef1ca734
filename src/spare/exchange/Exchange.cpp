#include "exchange/Exchange.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "data/GameEvents.h"
#include "data/HostCalls.h"
#include "data/ItemManager.h"
#include "data/OwnAccount.h"
#include "data/Texts.h"
#include "dialogs/AskAndWait.h"

namespace {
nlohmann::json requestFor(const ExchangeInfo& item, const ExchangeOrder& order) {
  nlohmann::json data = {{"id", item.id},
                         {"cid", item.cid},
                         {"name", item.name},
                         {"image", item.image},
                         {"goodsdes", item.goodsdes},
                         {"money", ownAccount().money},  // the player's coins, not the price
                         {"chips", item.chips},
                         {"talvocoin", item.talvocoin},
                         {"rewardmoney", item.rewardmoney},
                         {"moneytype", item.moneytype},
                         {"sptype", item.sptype},
                         {"goodstype", item.goodstype},
                         {"discount", item.discount},
                         {"num", item.num},
                         {"limitnum", item.limitnum},
                         {"sort", item.sort},
                         {"mid", ownAccount().mid},
                         {"sitemid", SystemGetSitemid()},
                         {"number", order.number}};
  if (!order.remark.empty()) data["remark"] = order.remark;
  return data;
}

// Shows the new balances until they are read again. Adds the changes to `before`, the balances before the
// request: ownAccount() may have the new balances already.
void showChanges(const JsonNode& reply, const Player& before) {
  enum Kind { kAdd = 1, kSubtract };
  const auto change = [&](Coins Player::* balance, const char* kindKey, const char* amountKey) {
    const long long kind = GetIntFromJsonTable(reply, kindKey);
    const Coins amount = std::clamp(GetIntFromJsonTable(reply, amountKey), 0ll, ExchangeInfo::kMaxPrice);
    if (kind != kAdd && kind != kSubtract) return;
    const Coins old = std::clamp<Coins>(before.*balance, 0, ExchangeInfo::kMaxPrice);
    ownAccount().*balance = std::max<Coins>(0, kind == kAdd ? old + amount : old - amount);
  };
  change(&Player::chips, "ctype", "chips");
  change(&Player::money, "mtype", "money");
  change(&Player::talvocoin, "btype", "talvocoin");
  EventDispatcher::getInstance().dispatch(updateSceneEvent, {});
}
}  // namespace

std::string costText(const ExchangeInfo& item) {
  const std::string points = std::to_string(item.chips) + "积分", coins = std::to_string(item.money) + "金币";
  switch (item.moneytype) {
    case ExchangeInfo::kPoints:
      return points;
    case ExchangeInfo::kCoins:
      return coins;
    case ExchangeInfo::kPremiumCoins:
      return std::to_string(item.talvocoin) + "Talvo币";
    case ExchangeInfo::kPointsAndCoins:
      return points + "与" + coins;
  }
  return "";
}

bool checkLimit(const ExchangeInfo& item) {
  if (item.limitnum == 0 || ItemManager::getInstance().getCardNum(item.cid) < item.limitnum) return true;
  showMsg("您已经拥有太多此类物品");
  return false;
}

void postExchange(DrawingBase& window, const ExchangeInfo& item, const ExchangeOrder& order,
                  std::function<void()> done) {
  const auto onReply = [done = std::move(done)](const WebReply& reply) {
    if (!reply.isPresent()) showMsg(reply.userMessage("兑换失败"));
    if (reply.granted() && done) done();
  };
  const auto evenIfCancelled = [before = ownAccount()](const WebReply& reply) {
    if (reply.isPresent()) showMsg(reply.userMessage(reply.granted() ? "" : "兑换失败"));
    if (reply.granted()) showChanges(reply, before);
  };
  claimAndWait(window, "兑换中...", "requestExchange", requestFor(item, order), onReply, evenIfCancelled);
}
