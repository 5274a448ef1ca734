// The login, and the requests that a game sends after it.
#include <algorithm>
#include <fstream>

#include "standin/Gifts.h"
#include "standin/RoomLevels.h"
#include "standin/web/Call.h"

namespace web {
namespace {

constexpr int kLobbyConfigurationTime = 2;
constexpr int kLoginConfigurationTime = 2;
constexpr int kNotice = 1;

void welcome(Account& player, int64_t now) {
  player.items[kLastingWelcomeCard] = player.items[kExpiringWelcomeCard] = 1;
  player.itemEnds[kExpiringWelcomeCard] = now + kWelcomeCardLasts;
}

Json requestLogin(Call& call) {
  std::string device = text(call.param, "sitemid");
  std::string name = text(call.param, "nick");
  if (device.empty()) return refused("没有收到设备信息，无法登录");
  if (name.empty() || name.size() > kLongestName) name = "牌友";
  Account& player = call.context.accounts.findOrCreate(device, name);
  if (++player.logins == 1) welcome(player, call.context.clock());
  player.startDay(call.context.clock());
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
                    {"seatCircleType", int(player.items.contains(kDragonFrame))}}}});
}

Json requireLoginConfig(Call&) {
  return granted({{"time", kLoginConfigurationTime},
                  {"info", {{"higherPull", {{"probability", 0.3}, {"Innings", 10}}}}}});
}

Json requestHallIpPort(Call& call) {
  return granted({{"data", {{"hall", call.context.gameServer}}}});
}

Json requestHallConfig(Call&) {
  return granted({{"lastTime", kLobbyConfigurationTime}, {"info", lobbyConfiguration()}});
}

Json getBankraptcyConfig(Call&) {
  return granted({{"bankruptmoney", kBankruptMoney}});
}

Json newestVersion(const Call& call, const Account* player) {
  Json version{{"flag", 0},
               {"version", text(call.request, "version")},
               {"title", "已是最新版本"},
               {"content", "您的游戏已经是最新版本，祝您牌运亨通！"},
               {"award_status", 0}};
  if (const Json given = Json::parse(std::ifstream(call.context.versionFile), nullptr, false);
      given.is_object())
    version.update(given);
  if (!player || std::ranges::count(player->rewardedVersions, text(version, "version")))
    version["award_status"] = 0;
  return version;
}

Json updateReward(Call& call) {
  const Json version = newestVersion(call, call.player);
  if (number(version, "award_status") != 1) return refused("没有可以领取的更新奖励");
  const int64_t money = number(version, "update_money"), talvocoin = number(version, "update_qxcoin");
  call.player->rewardedVersions.push_back(text(version, "version"));
  call.player->money += money;
  call.player->talvocoin += talvocoin;
  return granted({{"msg", "更新奖励领取成功"}, {"data", {{"money", money}, {"qxcoin", talvocoin}}}});
}

Json requestVersionInfo(Call& call) {
  return granted(
      newestVersion(call, call.context.accounts.find(static_cast<int>(number(call.request, "mid")))));
}

// Each player gets a notice once, but not at his first login.
Json requestNoticeInfo(Call& call) {
  if (call.player->logins < 2 || call.player->noticeSeen >= kNotice)
    return granted({{"title", ""}, {"content", ""}});
  call.player->noticeSeen = kNotice;
  return granted(
      {{"title", "公告"},
       {"content", "每天签到领金币，打满十局还有牌局奖励。金币不够时可以免费领取破产补助，祝您玩得开心！"}});
}

Json getApiHost(Call&) {
  return granted({{"data", Json::array()}});  // no further API servers
}

Json noActivity(Call&) {
  return {{"status", -1}, {"num", 0}};
}

Json nothingNew(Call&) {
  return {{"status", 0}};
}

}  // namespace

Commands login() {
  return {{"requestLogin", kAnybody, requestLogin},
          {"requireLoginConfig", kAnybody, requireLoginConfig},
          {"requestHallIpPort", kAnybody, requestHallIpPort},
          {"requestHallConfig", kAnybody, requestHallConfig},
          {"getBankraptcyConfig", kAnybody, getBankraptcyConfig},
          {"updateReward", kPlayer, updateReward},
          {"requestVersionInfo", kAnybody, requestVersionInfo},
          {"requestNoticeInfo", kPlayer, requestNoticeInfo},
          {"getApiHost", kAnybody, getApiHost},
          {"getActivityNnum", kPlayer, noActivity},
          {"taskEnforcepush", kPlayer, noActivity},
          {"requestNetHost", kAnybody, nothingNew},
          {"requsetCanLogin", kAnybody, nothingNew},
          {"downloadRes", kAnybody, nothingNew},
          {"updateReport", kAnybody, nothingNew},
          {"uploadGeTuiCid", kAnybody, nothingNew}};
}

}  // namespace web
