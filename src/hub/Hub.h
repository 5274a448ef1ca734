#pragma once

#include "focus/TVTransiver.h"
#include "hub/FocusStack.h"
#include "hub/GlobalDataManager.h"
#include "hub/RemoteKeys.h"
#include "hub/Updates.h"

// The objects that serve every screen, in the order in which they are made.
struct Hub {
  TVTransiver highlight;
  FocusStack lists;
  RemoteKeys keys;
  GlobalDataManager data;
  Updates updates;
};
