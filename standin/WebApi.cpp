#include "standin/WebApi.h"

#include <algorithm>
#include <fstream>

#include "standin/Gifts.h"
#include "standin/RoomLevels.h"
#include "standin/Shop.h"

namespace {

using Json = nlohmann::json;

constexpr int kLobbyConfigurationTime = 2;
constexpr int kLoginConfigurationTime = 2;
constexpr int kNotice = 1;
constexpr size_t kLongestName = 60;
constexpr char kNotSaved[] = "服务器暂时无法保存，请稍后再试";

Json granted(Json reply = Json::object()) {
  reply["status"] = 1;
  return reply;
}

Json refused(const std::string& message) {
  return {{"status", 0}, {"msg", message}};
}

// Clients write numbers as texts here and there.
int64_t number(const Json& object, const char* key, int64_t otherwise = 0) {
  auto member = object.find(key);
  if (member == object.end()) return otherwise;
  if (member->is_number_integer()) return member->get<int64_t>();
  if (!member->is_string()) return otherwise;
  return std::strtoll(member->get_ref<const std::string&>().c_str(), nullptr, 10);
}

std::string text(const Json& object, const char* key) {
  auto member = object.find(key);
  return member != object.end() && member->is_string() ? member->get<std::string>() : "";
}

bool isClaimed(const Account& player, const std::string& act) {
  const auto& claimed = player.rewardsToday;
  return std::find(claimed.begin(), claimed.end(), act) != claimed.end();
}

bool canClaim(const Account& player, const std::string& act) {
  if (isClaimed(player, act)) return false;
  if (act == "round") return player.handsToday >= kHandsForReward;
  if (act == "pay") return player.hasPaidToday;
  return act == "gif";
}

// The offer waits until the daily gift is taken, so that a player meets one window at a time.
bool isFirstChargeOpen(const Account& player) {
  return !player.hasFirstChargeGift && (player.hasPaid || isClaimed(player, "gif"));
}

}  // namespace

const std::map<std::string, WebApi::Handler> WebApi::s_open = {
    {"requestLogin", &WebApi::requestLogin},
    {"requireLoginConfig", &WebApi::requireLoginConfig},
    {"requestHallIpPort", &WebApi::requestHallIpPort},
    {"requestHallConfig", &WebApi::requestHallConfig},
    {"getBankraptcyConfig", &WebApi::getBankraptcyConfig},
    {"requestVersionInfo", &WebApi::requestVersionInfo},
    {"getProductProxy", &WebApi::getProductProxy},
    {"getTuiJianProduct", &WebApi::getTuiJianProduct},
    {"requestExchangeList", &WebApi::requestExchangeList},
    {"requestNetHost", &WebApi::nothingNew},
    {"requsetCanLogin", &WebApi::nothingNew},
    {"downloadRes", &WebApi::nothingNew},
    {"updateReport", &WebApi::nothingNew},
    {"uploadGeTuiCid", &WebApi::nothingNew},
};

const std::map<std::string, WebApi::Handler> WebApi::s_forPlayers = {
    {"requestNoticeInfo", &WebApi::requestNoticeInfo},
    {"getUserInfo", &WebApi::getUserInfo},
    {"getUserVipInfo", &WebApi::getUserVipInfo},
    {"requsetUploadUserInfo", &WebApi::requsetUploadUserInfo},
    {"getMyItemList", &WebApi::getMyItemList},
    {"getSignInfo", &WebApi::getSignInfo},
    {"requestTVRewards", &WebApi::requestTVRewards},
    {"rewardToYou", &WebApi::rewardToYou},
    {"updateReward", &WebApi::updateReward},
    {"newBankruptcy", &WebApi::newBankruptcy},
    {"newBankruptcyGet", &WebApi::newBankruptcyGet},
    {"getBankraptcyRemedy", &WebApi::getBankraptcyRemedy},
    {"getOrderData", &WebApi::getOrderData},
    {"reportOrder", &WebApi::reportOrder},
    {"requestFirstChargeData", &WebApi::requestFirstChargeData},
    {"requestFirstChargeAward", &WebApi::requestFirstChargeAward},
    {"requestExchange", &WebApi::requestExchange},
};

Json WebApi::answer(const Json& request, const std::string& target) {
  std::string method = text(request, "method");
  Call call{request, request.value("param", Json::object()), target, nullptr};
  if (!call.param.is_object()) call.param = Json::object();

  Json reply = refused("没有这个功能：" + method);
  if (auto open = s_open.find(method); open != s_open.end()) {
    reply = (this->*open->second)(call);
  } else if (auto forPlayers = s_forPlayers.find(method); forPlayers != s_forPlayers.end()) {
    const Account* player = m_accounts.find(static_cast<int>(number(request, "mid")));
    if (!player || player->mtkey != text(request, "mtkey")) return refused("请重新登录");
    call.player = &m_accounts.change(player->mid);
    call.player->startDay(m_clock());
    reply = (this->*forPlayers->second)(call);
  }
  return m_accounts.saveOrUndo() ? reply : refused(kNotSaved);
}

// Coming in

Json WebApi::requestLogin(Call& call) {
  std::string device = text(call.param, "sitemid");
  std::string name = text(call.param, "nick");
  if (device.empty()) return refused("没有收到设备信息，无法登录");
  if (name.empty() || name.size() > kLongestName) name = "牌友";
  Account& player = m_accounts.ofDevice(device, name);
  ++player.logins;
  player.startDay(m_clock());
  return granted({{"userinfo",
                   {{"mid", player.mid},
                    {"mtkey", player.mtkey},
                    {"sitemid", device},
                    {"mnick", player.name},
                    {"sex", player.sex},
                    {"money", player.money},
                    {"talvocoin", player.talvocoin},
                    {"chips", player.chips},
                    {"level", 1},
                    {"exp", player.wins},
                    {"wintimes", player.wins},
                    {"losetimes", player.losses},
                    {"drawtimes", player.draws},
                    {"small_image", ""},
                    {"large_image", ""},
                    {"seatCircleType", 0}}}});
}

Json WebApi::requireLoginConfig(Call&) {
  return granted({{"time", kLoginConfigurationTime},
                  {"info", {{"higherPull", {{"probability", 0.3}, {"Innings", 10}}}}}});
}

Json WebApi::requestHallIpPort(Call&) {
  return granted({{"data", {{"hall", m_gameServer}}}});
}

Json WebApi::requestHallConfig(Call&) {
  return granted({{"lastTime", kLobbyConfigurationTime}, {"info", lobbyConfiguration()}});
}

Json WebApi::getBankraptcyConfig(Call&) {
  return granted({{"bankruptmoney", kBankruptMoney}});
}

Json WebApi::requestVersionInfo(Call& call) {
  return granted(newestVersion(call, m_accounts.find(static_cast<int>(number(call.request, "mid")))));
}

Json WebApi::newestVersion(const Call& call, const Account* player) const {
  Json version{{"flag", 0},
               {"version", text(call.request, "version")},
               {"title", "已是最新版本"},
               {"content", "您的游戏已经是最新版本，祝您牌运亨通！"},
               {"award_status", 0}};
  if (const Json given = Json::parse(std::ifstream(m_versionFile), nullptr, false); given.is_object())
    version.update(given);
  if (!player || std::ranges::count(player->rewardedVersions, text(version, "version")))
    version["award_status"] = 0;
  return version;
}

// Each player sees a notice once, and newcomers are spared it.
Json WebApi::requestNoticeInfo(Call& call) {
  if (call.player->logins < 2 || call.player->noticeSeen >= kNotice)
    return granted({{"title", ""}, {"content", ""}});
  call.player->noticeSeen = kNotice;
  return granted(
      {{"title", "公告"},
       {"content", "每天签到领金币，打满十局还有牌局奖励。金币不够时可以免费领取救济，祝您玩得开心！"}});
}

Json WebApi::nothingNew(Call&) {
  return {{"status", 0}};
}

// The player

Json WebApi::getUserInfo(Call& call) {
  return granted({{"money", call.player->money}, {"talvocoin", call.player->talvocoin}});
}

Json WebApi::getUserVipInfo(Call&) {
  return granted({{"vipInfo", {{"vip", 0}}}});
}

Json WebApi::requsetUploadUserInfo(Call& call) {
  std::string name = text(call.param, "mnick");
  int64_t sex = number(call.param, "msex");
  if (name.empty() || name.size() > kLongestName) return {{"flag", 0}, {"msg", "这个昵称不能使用"}};
  if (sex < 0 || sex > 2) return {{"flag", 0}, {"msg", "修改失败"}};
  call.player->name = name;
  call.player->sex = static_cast<int>(sex);
  return granted({{"flag", 1}, {"msg", "修改数据成功"}});
}

Json WebApi::getMyItemList(Call& call) {
  Json items = Json::array();
  for (const Card& card : cards())
    if (int count = call.player->items[card.id])
      items.push_back(
          {{"cid", card.id}, {"name", card.name}, {"goodsdes", card.description}, {"num", count}});
  return granted({{"info", items}});
}

// Rewards

Json WebApi::getSignInfo(Call& call) {
  bool isAnyDue = std::any_of(std::begin(kDailyRewards), std::end(kDailyRewards),
                              [&](const DailyReward& reward) { return canClaim(*call.player, reward.act); });
  return {{"status", isAnyDue ? 1 : -2}};
}

Json WebApi::requestTVRewards(Call& call) {
  Json rewards;
  for (const DailyReward& reward : kDailyRewards) {
    int award = isClaimed(*call.player, reward.act) ? 2 : canClaim(*call.player, reward.act) ? 1 : 0;
    rewards[reward.act] = {{"money", reward.money}, {"award", award}};
  }
  rewards["round"]["total"] = kHandsForReward;
  rewards["round"]["current"] = std::min(call.player->handsToday, kHandsForReward);
  return granted({{"data", rewards}});
}

Json WebApi::updateReward(Call& call) {
  const Json version = newestVersion(call, call.player);
  if (number(version, "award_status") != 1) return refused("没有可以领取的更新奖励");
  const int64_t money = number(version, "update_money"), talvocoin = number(version, "update_qxcoin");
  call.player->rewardedVersions.push_back(text(version, "version"));
  call.player->money += money;
  call.player->talvocoin += talvocoin;
  return granted({{"msg", "更新奖励领取成功"}, {"data", {{"money", money}, {"qxcoin", talvocoin}}}});
}

Json WebApi::rewardToYou(Call& call) {
  std::string act = text(call.param, "act");
  for (const DailyReward& reward : kDailyRewards) {
    if (reward.act != act || !canClaim(*call.player, act)) continue;
    call.player->rewardsToday.push_back(act);
    call.player->money += reward.money;
    return granted(
        {{"msg", reward.message + std::to_string(reward.money) + "金币"}, {"data", {{"act", act}}}});
  }
  return {{"status", -1}, {"msg", "现在还不能领取这份奖励"}};
}

bool WebApi::mayHaveRelief(const Account& player) const {
  return player.money < kBankruptMoney && player.reliefsToday < kReliefsADay;
}

Json WebApi::payRelief(Account& player) {
  ++player.reliefsToday;
  player.reliefTime = 0;
  player.money += kReliefMoney;
  return granted(
      {{"msg", "领取成功，获得" + std::to_string(kReliefMoney) + "金币"}, {"money", kReliefMoney}});
}

// The first relief of a day comes at once, every further one takes a minute longer.
Json WebApi::newBankruptcy(Call& call) {
  Account& player = *call.player;
  if (player.money >= kBankruptMoney) return refused("您的金币还够用，暂时不需要救济");
  if (!mayHaveRelief(player)) return refused("您今日的破产次数已经超过上限");
  if (player.reliefTime == 0) player.reliefTime = m_clock() + 60 * player.reliefsToday;
  return granted({{"data", {{"time", std::max<int64_t>(0, player.reliefTime - m_clock())}}}});
}

Json WebApi::newBankruptcyGet(Call& call) {
  Account& player = *call.player;
  if (!mayHaveRelief(player) || player.reliefTime == 0) return refused("现在不能领取救济金币");
  if (m_clock() < player.reliefTime) return {{"status", 2}, {"msg", "金币正在准备中"}};
  return payRelief(player);
}

Json WebApi::getBankraptcyRemedy(Call& call) {
  return mayHaveRelief(*call.player) ? payRelief(*call.player) : refused("您今日的破产次数已经超过上限");
}

// Buying

Json WebApi::getProductProxy(Call&) {
  return productList();
}

Json WebApi::getTuiJianProduct(Call&) {
  return granted({{"data", {{"goods", recommendedPrices()}}}});
}

Json WebApi::getOrderData(Call& call) {
  size_t id = call.target.find("&id=");
  int wanted = id == std::string::npos ? 0 : std::atoi(call.target.c_str() + id + 4);
  for (const Product& product : products()) {
    if (product.id != wanted) continue;
    std::string order = std::to_string(m_clock()) + "-" + std::to_string(call.player->mid) + "-" +
                        std::to_string(m_orders.size() + 1);
    m_orders[order] = {call.player->mid, product.id};
    return granted({{"data",
                     {{"ORDER", order},
                      {"PCOINS", 0},
                      {"PCHIPS", product.coins},
                      {"PAMOUNT", product.price},
                      {"PMODE", 1}}}});
  }
  return refused("没有这件商品");
}

// There is no bank behind the stand-in: a purchase counts as paid when the client reports where it began.
Json WebApi::reportOrder(Call& call) {
  auto order = m_orders.find(text(call.param, "order_id"));
  if (order == m_orders.end() || order->second.mid != call.player->mid || order->second.isPaid)
    return refused("没有这张订单");
  const Product& product = products().at(order->second.product - 1);
  call.player->money += product.coins;
  call.player->hasPaid = call.player->hasPaidToday = true;
  if (!m_accounts.saveOrUndo()) return refused(kNotSaved);
  order->second.isPaid = true;
  m_onPaid(call.player->mid, "购买成功，获得" + product.name);
  return granted();
}

Json WebApi::requestFirstChargeData(Call& call) {
  if (!isFirstChargeOpen(*call.player)) return granted({{"data", {{"open", 0}}}});
  return granted({{"data",
                   {{"open", 1},
                    {"title", "首充大礼包"},
                    {"desc", "首次充值6元，"},
                    {"valdesc", "原价12元"},
                    {"gift_title", "超值好礼"},
                    {"goods", {{{"img", ""}, {"name", "3万金币"}}, {{"img", ""}, {"name", "补签卡"}}}},
                    {"price", products().front().price},
                    {"award", int{call.player->hasPaid}},
                    {"btn_title", "立即充值"}}}});
}

Json WebApi::requestFirstChargeAward(Call& call) {
  Account& player = *call.player;
  if (!player.hasPaid || player.hasFirstChargeGift) return refused("现在不能领取首充礼包");
  player.hasFirstChargeGift = true;
  player.money += kFirstChargeGift;
  ++player.items[cards().front().id];
  return granted({{"msg", "领取成功"}, {"data", {{"allmoney", player.money}}}});
}

Json WebApi::requestExchangeList(Call&) {
  return granted({{"info", exchangeList()}});
}

Json WebApi::requestExchange(Call& call) {
  int64_t count = std::clamp<int64_t>(number(call.param, "number", 1), 1, 99);
  for (const Card& card : cards()) {
    if (card.id != number(call.param, "cid")) continue;
    int64_t price = card.price * count;
    if (call.player->money < price) return refused("您的金币不足");
    call.player->money -= price;
    call.player->items[card.id] += static_cast<int>(count);
    return granted({{"msg", "兑换成功"}, {"mtype", 2}, {"money", price}});
  }
  return refused("没有这件物品");
}
