#pragma once

#include "core/EventDispatcher.h"

// Events for every screen.

enum UpdateUIType { UI_UPDATA_MONEY = 1, UI_UPDATA_TASK_NUM = 2, UI_UPDATA_ACTIVITY_NUM = 3 };
struct UpdateUIParam {
  int type = UI_UPDATA_MONEY;
  int data = 0;  // the new count; unused for coins
};

// A player's data or a count has changed: see UpdateUIType. Coin labels are updated whatever the type.
inline const auto updateSceneEvent = EventDispatcher::getUserEvent<UpdateUIParam>();
// The player's item cards have been fetched, or the request has failed.
inline const auto myItemListUpdated = EventDispatcher::getUserEvent<>();
// The list of the lobby's rooms has arrived or changed.
inline const auto hallConfigEvent = EventDispatcher::getUserEvent<>();
