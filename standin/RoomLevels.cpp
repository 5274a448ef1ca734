#include "standin/RoomLevels.h"

// Makes it an error if a level leaves out a field that has no default.
#pragma GCC diagnostic push
#pragma GCC diagnostic error "-Wmissing-field-initializers"
const std::vector<RoomLevel>& roomLevels() {
  static const std::vector<RoomLevel> levels = {
      {.level = 1,
       .name = "新手场",
       .stake = 50,
       .leastCoins = 1000,
       .mostCoins = 100000,
       .turnTime = 20,
       .hasMissingSuit = true},
      {.level = 2,
       .name = "初级场",
       .stake = 200,
       .leastCoins = 5000,
       .mostCoins = 500000,
       .turnTime = 20,
       .hasMissingSuit = true},
      {.level = 3,
       .name = "中级场",
       .stake = 1000,
       .leastCoins = 30000,
       .mostCoins = 2500000,
       .turnTime = 15,
       .hasMissingSuit = true,
       .hasSwapThree = true},
      {.level = 4,
       .name = "高级场",
       .stake = 5000,
       .leastCoins = 150000,
       .turnTime = 15,
       .hasMissingSuit = true,
       .hasSwapThree = true},
      {.level = 5,
       .name = "大师场",
       .stake = 20000,
       .leastCoins = 600000,
       .turnTime = 12,
       .hasMissingSuit = true,
       .hasSwapThree = true,
       .hasAddedFan = true},
      {.level = 6,
       .name = "血流成河",
       .stake = 50000,
       .leastCoins = 1500000,
       .turnTime = 12,
       .hasMissingSuit = true,
       .hasSwapThree = true,
       .hasBloodFlow = true},
  };
  return levels;
}
#pragma GCC diagnostic pop

const RoomLevel* findRoomLevel(int level) {
  for (const RoomLevel& it : roomLevels())
    if (it.level == level) return &it;
  return nullptr;
}

nlohmann::json lobbyConfiguration() {
  nlohmann::json levels = nlohmann::json::array();
  for (const RoomLevel& it : roomLevels())
    levels.push_back({{"level", it.level},
                      {"name", it.name},
                      {"value", it.stake},
                      {"require", it.leastCoins},
                      {"uppermost", it.mostCoins},
                      {"time", it.turnTime},
                      {"dq", int{it.hasMissingSuit}},
                      {"hsz", int{it.hasSwapThree}},
                      {"xlch", int{it.hasBloodFlow}},
                      {"addfan", int{it.hasAddedFan}}});
  return levels;
}
