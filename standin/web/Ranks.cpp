// The rank boards, with real accounts and robots, and what anybody may know of a player.
#include <algorithm>

#include "standin/Gifts.h"
#include "standin/RobotPlayers.h"
#include "standin/web/Call.h"

namespace web {
namespace {

constexpr size_t kPlaces = 50, kProfilesAtOnce = 20;
constexpr char kRankReward[] = "rank";

std::vector<Account> everybody(const ApiContext& context) {
  std::vector<Account> all;
  for (int mid = kFirstRobotMid; robotPlayer(mid); ++mid) all.push_back(accountOf(mid, *robotPlayer(mid)));
  for (const auto& [mid, account] : context.accounts.all())
    all.emplace_back(account).startDay(context.clock());
  return all;
}

template <class Figure>
std::vector<Account> topPlayers(const ApiContext& context, Figure Account::* figure) {
  std::vector<Account> board = everybody(context);
  std::ranges::stable_sort(board, std::greater(), figure);
  board.resize(std::min(board.size(), kPlaces));
  return board;
}

int placeOf(int mid, const std::vector<Account>& board) {
  const auto found = std::ranges::find(board, mid, &Account::mid);
  return found == board.end() ? 0 : int(found - board.begin()) + 1;
}

int wealthLevel(int64_t money) {
  constexpr int64_t kFrom[] = {10'000, 50'000, 200'000, 1'000'000, 5'000'000, 20'000'000, 100'000'000};
  return 1 + int(std::ranges::upper_bound(kFrom, money) - kFrom);
}

int games(const Account& player) {
  return player.wins + player.losses + player.draws;
}

Json record(const Account& player) {
  return {{"level", 1}, {"wintimes", player.wins}, {"losetimes", player.losses}, {"drawtimes", player.draws}};
}

Json getRankList(Call& call) {
  enum { kTop = 1, kWealth, kWins };
  const int64_t type = number(call.param, "type");
  if (type < kTop || type > kWins) return refused("没有这个排行榜");
  const Account& me = *call.player;
  Json data{{"type", type}, {"content", Json::array()}};
  for (const Account& player :
       type == kWins ? topPlayers(call.context, &Account::wins)
                     : topPlayers(call.context, type == kTop ? &Account::wonToday : &Account::money)) {
    Json entry = record(player);
    entry.update({{"rank", data["content"].size() + 1},
                  {"mid", player.mid},
                  {"nick", player.name},
                  {"sex", player.sex},
                  {"big", photoOf(call, player)},
                  {"winmoney", player.wonToday},
                  {"money", player.money},
                  {"title", wealthLevel(player.money)}});
    data["content"].push_back(entry);
  }
  if (type == kTop) {
    data["award"] = int{!me.hasClaimedToday(kRankReward)};
    data["info"] = record(me);
    data["info"]["money"] = me.wonToday;
  }
  if (type == kWealth) data.update({{"money", me.money}, {"title", wealthLevel(me.money)}});
  // The board's time stamp is a hash of its content, so it changes only when the content does.
  const int64_t time = 1 + int64_t(std::hash<std::string>()(data.dump()) % 2'000'000'000);
  if (number(call.param, "lasttime") == time) return {{"status", 0}, {"data", {{"type", type}}}};
  data["time"] = time;
  return granted(
      {{"msg", "每天可以领取一次排行奖励：" + std::to_string(kDailyRankReward) + "金币"}, {"data", data}});
}

Json requestRankReward(Call& call) {
  if (call.player->hasClaimedToday(kRankReward)) return refused("今天的排行奖励已经领过了");
  call.player->rewardsToday.push_back(kRankReward);
  call.player->money += kDailyRankReward;
  return granted({{"msg", "领取成功，获得" + std::to_string(kDailyRankReward) + "金币"}});
}

Json requestContestRank(Call& call) {
  const int64_t type = number(call.param, "gamedata");
  if (type != 1 && type != 2) return refused("没有这个排行榜");
  const auto figure = type == 1 ? &Account::money : &Account::bestHand;
  const std::vector<Account> board = topPlayers(call.context, figure);
  Json data = Json::array();
  for (const Account& player : board)
    data.push_back({{"mid", player.mid},
                    {"mnick", player.name},
                    {"sex", player.sex},
                    {"iconImg", photoOf(call, player)},
                    {"money", player.*figure},
                    {"times", games(player)}});
  const Account& me = *call.player;
  return granted(
      {{"type", type},
       {"data", data},
       {"mydata", {{"rank", placeOf(me.mid, board)}, {"money", me.*figure}, {"times", games(me)}}}});
}

// Returns the profiles of the players in "users" or, if that is missing, the coins of the sender.
Json getUserInfo(Call& call) {
  const Account& me = *call.player;
  if (!call.param.contains("users"))
    return granted({{"money", me.money}, {"talvocoin", me.talvocoin}, {"chips", me.chips}});
  Json users = Json::array();
  for (const Account& player : everybody(call.context)) {
    if (users.size() == kProfilesAtOnce || std::ranges::count(call.param["users"], Json(player.mid)) == 0)
      continue;
    users.push_back(record(player));
    users.back().update({{"mid", player.mid},
                         {"mnick", player.name},
                         {"sex", player.sex},
                         {"money", player.money},
                         {"vip", player.vip}});
  }
  if (users.empty()) return {{"status", -1}, {"msg", "没有这位玩家"}};
  return granted({{"users", users}});
}

}  // namespace

Commands ranks() {
  return {{"getRankList", kPlayer, getRankList},
          {"requestRankReward", kPlayer, requestRankReward},
          {"requestContestRank", kPlayer, requestContestRank},
          {"getUserInfo", kPlayer, getUserInfo}};
}

}  // namespace web
