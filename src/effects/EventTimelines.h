#pragma once

#include "effects/FrameAnimation.h"
#include "effects/SpriteConfig.h"

// The animations of table events, tick by tick: TYPE_PENG to TYPE_ZIMO, and TYPE_BANKRUPT.
const std::map<SpriteConfig::Type, FrameAnimation::Timeline>& eventTimelines();
