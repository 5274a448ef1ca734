#pragma once
#include "standin/OnlineHand.h"

// Plays a whole online hand with four robots, and returns its end record. Their ids begin with
// `firstMid` at seat 0. Level 6 is blood flow.
inline server::StopRoundRecord2 playRobotHand(int level, uint32_t seed, int firstMid = 1) {
  using namespace online;
  struct RobotTable : TableSeats {
    int midOf(int seat) const override { return firstMid + seat; }
    bool isRobot(int) const override { return true; }
    int64_t coinsOf(int seat) const override { return coins[seat]; }
    void addCoins(int seat, int64_t change) override { coins[seat] += change; }
    void sendPacket(int, const std::string&) override {}

    int firstMid = 0;
    std::array<int64_t, kSeats> coins;
  } table;
  const RoomLevel& rules = *findRoomLevel(level);
  table.firstMid = firstMid;
  table.coins.fill(3 * rules.leastCoins);
  RandomSource random(seed);
  OnlineHand hand(table, rules, random);
  hand.begin(0, 0);
  while (!hand.isOver()) hand.takeStep(hand.nextStepAt());
  return hand.endRecord();
}
