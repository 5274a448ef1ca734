// The tasks of the day.
#include <algorithm>

#include "standin/DailyTasks.h"
#include "standin/web/Call.h"

namespace web {
namespace {

constexpr int kContentsTime = 2;
enum Status { kRunning = 1, kFinished, kRewarded };

Status statusOf(const DailyTask& task, const Account& player) {
  if (player.hasClaimedToday(task.act())) return kRewarded;
  return task.isReached(player) ? kFinished : kRunning;
}

Json getTaskList(Call& call) {
  Json reply = granted();
  const bool wantsContents = number(call.param, "time") != kContentsTime;
  for (const DailyTask& task : kDailyTasks) {
    const std::string id = std::to_string(task.id);
    reply["user_task"][id] = {{"id", task.id},
                              {"process", std::min(task.progress(*call.player), task.goal)},
                              {"status", statusOf(task, *call.player)},
                              {"reward", 0}};
    if (!wantsContents) continue;
    reply["list"][id] = {{"type_name", task.kind}, {"goal", task.goal}, {"desc", task.description},
                         {"reward", task.reward},  {"in_room", 1},      {"jump", task.jump}};
  }
  if (wantsContents) reply.update({{"time", kContentsTime}, {"img_prefix", ""}});
  return reply;
}

// Pays the rewards of all wanted tasks that are finished.
Json pay(Account& player, const Json& wanted) {
  Json paid = Json::array();
  int64_t money = 0;
  for (const DailyTask& task : kDailyTasks) {
    if (std::ranges::count(wanted, Json(task.id)) == 0 || statusOf(task, player) != kFinished) continue;
    player.rewardsToday.push_back(task.act());
    money += task.reward;
    paid.push_back(task.id);
  }
  if (paid.empty()) return refused("任务还没有完成，或奖励已经领过了");
  player.money += money;
  return granted({{"msg", "任务完成，获得" + std::to_string(money) + "金币"},
                  {"data", {{"reward_money", money}, {"taskid", paid.front()}, {"taskids", paid}}}});
}

Json taskReward(Call& call) {
  return pay(*call.player, Json::array({number(call.param, "taskid")}));
}

Json newTaskReward(Call& call) {
  return pay(*call.player, call.param["taskids"]);
}

Json getTaskNnum(Call& call) {
  const auto isFinished = [&](const DailyTask& task) { return statusOf(task, *call.player) == kFinished; };
  return granted({{"num", std::ranges::count_if(kDailyTasks, isFinished)}});
}

}  // namespace

Commands tasks() {
  return {{"getTaskList", kPlayer, getTaskList},
          {"taskReward", kPlayer, taskReward},
          {"newTaskReward", kPlayer, newTaskReward},
          {"getTaskNnum", kPlayer, getTaskNnum}};
}

}  // namespace web
