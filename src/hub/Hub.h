#pragma once

#include "focus/TVTransiver.h"
#include "hub/FocusStack.h"
#include "hub/GlobalDataManager.h"
#include "hub/RemoteKeys.h"
#include "hub/Updates.h"

// What is there for every screen, in the order in which it lives.
struct Hub {
  TVTransiver highlight;
  FocusStack lists;
  RemoteKeys keys;
  GlobalDataManager data;
  Updates updates;
};
