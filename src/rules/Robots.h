#pragma once

#include <array>

#include "rules/ServerRecord.h"
#include "rules/SingleGamePlayer.h"
#include "rules/Wall.h"

namespace rules {

// Returns the player for the first seat and three different robots with random amounts of coins.
std::array<Profile, 4> seatRobots(const RandomInt& chance);

// The profile as the table reads it: a JSON object.
std::string userinfoOf(const Profile& robot);

// Returns the message of a robot that shows a face or remarks on the game.
ServerRecord robotSendFaceOrChat(const RandomInt& chance);

}  // namespace rules
