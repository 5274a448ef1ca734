#pragma once

#include "core/EventDispatcher.h"

// What every screen listens to.

enum UpdateUIType { UI_UPDATA_MONEY = 1, UI_UPDATA_TASK_NUM = 2, UI_UPDATA_ACTIVITY_NUM = 3 };
struct UpdateUIParam {
  int type = UI_UPDATA_MONEY;
  int data = 0;  // the new count; none for coins
};

// Somebody's coins or a count have changed. Coin labels are drawn again whatever the type.
inline const auto updateSceneEvent = EventDispatcher::getUserEvent<UpdateUIParam>();
// The own item cards have been fetched, or could not be.
inline const auto myItemListUpdated = EventDispatcher::getUserEvent<>();
// The lobby's rooms have come, or have changed.
inline const auto hallConfigEvent = EventDispatcher::getUserEvent<>();
