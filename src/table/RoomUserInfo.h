#pragma once

#include "core/DrawingBase.h"
#include "data/Player.h"

// A seated player's card, as he is at this moment. A finger beside it closes it; the keys are the pad's.
class RoomUserInfo : public Node {
 public:
  RoomUserInfo(const Player& player, std::function<void()> onTouchBeside);
};
