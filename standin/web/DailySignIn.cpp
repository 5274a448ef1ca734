// The month's sign-in and its gifts. Claiming kSignReward, here or in Rewards.cpp, counts as signing in.
#include <algorithm>
#include <chrono>
#include <ctime>

#include "standin/Gifts.h"
#include "standin/web/Call.h"

namespace web {
namespace {

constexpr int kConfigurationTime = 2;
enum Day { kMissed, kSigned, kMadeUp = 3 };
enum GiftStatus { kClaimed = 1, kClaimable, kNotEarned };

struct Today {
  int day, daysInMonth;
};

Today todayOf(const Call& call) {
  using namespace std::chrono;
  const time_t time = call.context.clock();
  tm date{};
  localtime_r(&time, &date);
  return {date.tm_mday, int(unsigned((year(date.tm_year + 1900) / (date.tm_mon + 1) / last).day()))};
}

// The last gift is for signing in on every day of the month, not on `days` days.
GiftStatus statusOf(const MonthGift& gift, const Call& call) {
  if (std::ranges::count(call.player->giftsOfMonth, gift.days) > 0) return kClaimed;
  const bool isLast = &gift == std::end(kMonthGifts) - 1;
  return std::ssize(call.player->signedDays) >= (isLast ? todayOf(call).daysInMonth : gift.days) ? kClaimable
                                                                                                 : kNotEarned;
}

Json grantedWithMonth(const Call& call, Json reply) {
  reply["info"] = monthOf(call);
  return granted(reply);
}

Json getSignConfig(Call& call) {
  if (number(call.param, "lastTime") == kConfigurationTime)
    return {{"status", 0}, {"time", kConfigurationTime}};
  Json info;
  for (const MonthGift& gift : kMonthGifts)
    info["gift_" + std::to_string(gift.days)] = {{"title", gift.name}, {"img", ""}, {"gimg", ""}};
  return granted({{"time", kConfigurationTime}, {"info", info}});
}

Json sign(Call& call) {
  Account& player = *call.player;
  if (player.hasClaimedToday(kSignReward.act)) return refused("您今天已经签过到了");
  player.rewardsToday.push_back(kSignReward.act);
  player.money += kSignReward.money;
  signToday(call);
  return grantedWithMonth(call, {{"msg", kSignReward.message + std::to_string(kSignReward.money) + "金币"},
                                 {"reward_money", kSignReward.money}});
}

// Makes up the latest missed day. It counts for the gifts, but brings no coins.
Json resign(Call& call) {
  Account& player = *call.player;
  int day = todayOf(call).day - 1;
  while (player.signedDays.contains(day)) --day;
  if (day == 0) return refused("您当月没有需要补签的日期");
  if (!player.items.contains(kResignCard) || player.items[kResignCard] < 1) return refused("您没有补签卡");
  --player.items[kResignCard];
  player.signedDays[day] = kMadeUp;
  return grantedWithMonth(call, {{"msg", "补签成功，已补上本月" + std::to_string(day) + "日"}});
}

Json signGift(Call& call) {
  Account& player = *call.player;
  const auto gift = std::ranges::find(kMonthGifts, number(call.param, "gift_day"), &MonthGift::days);
  if (gift == std::end(kMonthGifts) || statusOf(*gift, call) != kClaimable)
    return refused("现在不能领取这份礼包");
  player.giftsOfMonth.push_back(gift->days);
  player.money += gift->money;
  player.talvocoin += gift->talvocoin;
  if (gift->kind == MonthGift::kCard) ++player.items[gift->cid];
  const std::string words = gift->kind == MonthGift::kRealGoods ? "，请联系客服领取。" : "";
  return grantedWithMonth(call, {{"msg", "恭喜您获得" + std::string(gift->name) + words},
                                 {"reInfo",
                                  {{"goodstype", gift->kind},
                                   {"money", gift->money},
                                   {"cid", gift->cid},
                                   {"talvocoin", gift->talvocoin}}}});
}

}  // namespace

void signToday(Call& call) {
  call.player->signedDays[todayOf(call).day] = kSigned;
}

Json monthOf(const Call& call) {
  const Account& player = *call.player;
  Json month = {{"time", call.context.clock()},
                {"buqian", player.items.contains(kResignCard) ? player.items.at(kResignCard) : 0}};
  for (int day = 1; day <= todayOf(call).daysInMonth; ++day)
    month["sign"][std::to_string(day)] =
        player.signedDays.contains(day) ? player.signedDays.at(day) : kMissed;
  for (const MonthGift& gift : kMonthGifts) month["gift"][std::to_string(gift.days)] = statusOf(gift, call);
  return month;
}

Commands dailySignIn() {
  return {{"getSignConfig", kPlayer, getSignConfig},
          {"sign", kPlayer, sign},
          {"resign", kPlayer, resign},
          {"signGift", kPlayer, signGift}};
}

}  // namespace web
