#include "standin/Table.h"

#include <algorithm>
#include <random>
#include <vector>

#include "wire/ServerMessages.h"

namespace {

constexpr int kSeats = 4;
constexpr int kClaimTime = 10;
constexpr int kFirstHouseMid = 100;

struct HousePlayer {
  const char* name;
  int sex;
};
constexpr HousePlayer kHousePlayers[] = {{"王大爷", 0},   {"李婶", 1},    {"小辣椒", 1}, {"成都老张", 0},
                                         {"茶馆刘三", 0}, {"幺妹", 1},    {"熊猫哥", 0}, {"锦里阿姨", 1},
                                         {"川西一霸", 0}, {"豆花西施", 1}};

// Seats the player and gets everyone ready.
class SeatingTable : public Table {
 public:
  SeatingTable(int roomId, const RoomLevel& level, Say say)
      : m_roomId(roomId), m_level(level), m_say(std::move(say)) {
    std::vector<int> order(std::size(kHousePlayers));
    for (size_t i = 0; i < order.size(); ++i) order[i] = static_cast<int>(i);
    std::mt19937 random(roomId);
    std::shuffle(order.begin(), order.end(), random);
    for (int seat = 1; seat < kSeats; ++seat) m_house.push_back(member(order[seat], seat, random));
  }

  void sitDown(const Account& player, const std::string&) override {
    server::LoginRoomSuccess welcome{.di = m_level.stake,
                                     .totalQuan = 1,
                                     .mySeatId = 0,
                                     .myMoney = player.money,
                                     .playerInfo = m_house,
                                     .outCardTimeLimit = m_level.turnTime,
                                     .operationTime = kClaimTime};
    using Rules = server::LevelAndName;
    server::LevelAndName rules{
        .level = m_level.level,
        .tabletype = 1,
        .tableid = m_roomId,
        .changname = m_level.name,
        .diQue = m_level.hasMissingSuit,
        .playType = m_level.hasBloodFlow,
        .isSwapCard = m_level.hasSwapThree,
        .wanfa = m_level.hasMissingSuit * Rules::MissingSuit | m_level.hasBloodFlow * Rules::BloodFlow |
                 m_level.hasSwapThree * Rules::SwapThree | m_level.hasAddedFan * Rules::AddedFan};
    m_say(player.mid, packetOf(welcome).value());
    m_say(player.mid, packetOf(rules).value());
  }

  void standUp(int) override {}

  void hear(int mid, int command, const ClientCmdParam&) override {
    if (command != CLIENT_COMMAND_READY) return;
    m_say(mid, packetOf(server::UserReady{mid}).value());
    // The house waits for the player, so that nobody is hurried.
    for (server::RoomMemberRecord& it : m_house) {
      if (it.isReady) continue;
      it.isReady = 1;
      m_say(mid, packetOf(server::UserReady{it.userId}).value());
    }
  }

  bool keepsSeat(int) const override { return false; }

 private:
  server::RoomMemberRecord member(int which, int seat, std::mt19937& random) const {
    int64_t money = m_level.leastCoins * std::uniform_int_distribution<>(2, 9)(random);
    nlohmann::json profile = {{"nickName", kHousePlayers[which].name},
                              {"sex", kHousePlayers[which].sex},
                              {"level", 1},
                              {"money", money},
                              {"winCount", std::uniform_int_distribution<>(10, 400)(random)},
                              {"loseCount", std::uniform_int_distribution<>(10, 400)(random)},
                              {"deuceCount", std::uniform_int_distribution<>(0, 40)(random)}};
    return {.userId = kFirstHouseMid + which, .seatId = seat, .userinfo = profile.dump(), .money = money};
  }

  int m_roomId;
  const RoomLevel& m_level;
  Say m_say;
  std::vector<server::RoomMemberRecord> m_house;
};

}  // namespace

std::unique_ptr<Table> openTable(int roomId, const RoomLevel& level, Table::Say say) {
  return std::make_unique<SeatingTable>(roomId, level, std::move(say));
}
