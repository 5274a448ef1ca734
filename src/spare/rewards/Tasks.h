#pragma once

#include <string>
#include <vector>

#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/StoredReply.h"

// A task, and the player's progress in it.
struct Task {
  enum Status { kRunning = 1, kFinished = 2 };           // any other: nothing left to do
  enum Jump { kLobby = -4, kMall = -2, kAnyRoom = -1 };  // any other is a room's level

  long long taskId = 0, status = 0;
  long long process = -1, goal = -1;
  long long jump = kLobby;  // where the player can do the task
  Coins reward = 0;
  std::string taskName, desc;
  std::string img;  // a web address

  bool isFinished() const { return status == kFinished; }
  double doneShare() const;  // 0 to 1
  // Such as "3/5"; figures that are too long for a row are shortened.
  std::string progress(const std::string& between) const;
  static bool sortFun(const Task& a, const Task& b) { return a.isFinished() && !b.isFinished(); }
};

// The tasks of the player who is logged in, for the window and the drawer. Their contents are stored, and the
// server sends them again only when they have changed. Each reply has the player's progress.
class Tasks {
 public:
  static constexpr const char* kNotFetched = "获取任务数据失败，请稍后再试！";
  static constexpr const char* kNoneCame = "数据异常，请您稍后重试！";
  static constexpr const char* kClaimIsOnItsWay = "正在领奖，请稍后！";

  // Returns the data to send with "getTaskList".
  nlohmann::json request() const;
  // Returns the tasks of the reply, in the server's order.
  std::vector<Task> read(const JsonNode& reply);

 private:
  StoredReply m_contents{"taskContent", "taskBuffer"};
  bool m_noneCame = false;
};
