#pragma once

#include <array>

#include "rules/ServerRecord.h"
#include "rules/SingleGamePlayer.h"
#include "rules/Wall.h"

namespace rules {

// The own player at the first seat and three different robots, each with coins of its own.
std::array<Profile, 4> seatRobots(const Chance& chance);

// The profile as the table reads it: a JSON object.
std::string userinfoOf(const Profile& robot);

// A robot shows a face or remarks on the game.
ServerRecord robotSendFaceOrChat(const Chance& chance);

}  // namespace rules
