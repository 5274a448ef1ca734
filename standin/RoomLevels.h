#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// A level of rooms: the stake, the rules, and how many coins a player must have.
struct RoomLevel {
  int level;
  std::string name;
  int64_t stake;
  int64_t leastCoins;
  int64_t mostCoins = 0;  // 0: no limit
  int turnTime;           // seconds
  bool hasMissingSuit = false, hasSwapThree = false, hasBloodFlow = false, hasAddedFan = false;

  // Coins that each player pays for a hand.
  int64_t fee() const { return stake / 5; }
};

// In the order in which the lobby shows them.
const std::vector<RoomLevel>& roomLevels();
const RoomLevel* findRoomLevel(int level);

// The levels in the form that the client expects.
nlohmann::json lobbyConfiguration();
