#pragma once

#include "effects/FrameAnimation.h"
#include "effects/SpriteConfig.h"

// What the events of the table show at each tick: TYPE_PENG to TYPE_ZIMO, and TYPE_BANKRUPT.
const std::map<SpriteConfig::Type, FrameAnimation::Schedule>& eventSchedules();
