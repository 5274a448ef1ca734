#pragma once

#include "core/DrawingBase.h"
#include "data/Player.h"

// A seated player's profile with his current data. A touch outside closes it; the pad handles the keys.
class RoomUserInfo : public Node {
 public:
  RoomUserInfo(const Player& player, std::function<void()> onTouchBeside);
};
