#pragma once

#include "effects/Frames.h"

// Picture digits for amounts of coins: golden for a gain, pale for a loss.
namespace Digits {

FrameList pictures();
// Signs and digits side by side, in a node of their size.
Own<Node> row(const std::string& text, bool gain);

}  // namespace Digits
