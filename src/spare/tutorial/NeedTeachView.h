#pragma once

#include <functional>

#include "dialogs/CustomNode.h"

// Asks whether the player knows the game, and leads to a table or into the tutorial.
class NeedTeachView : public CustomNode {
 public:
  NeedTeachView(std::function<void()> requestQuickStartGame, std::function<void()> clickTeachHelp);
};
