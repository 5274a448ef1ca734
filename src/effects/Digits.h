#pragma once

#include "effects/Frames.h"

// Amounts of coins in pictures: golden ones for a gain, pale ones for a loss.
namespace Digits {

FrameList pictures();
// Signs and digits side by side, in a node of their size.
Own<Node> row(const std::string& text, bool gain);

}  // namespace Digits
