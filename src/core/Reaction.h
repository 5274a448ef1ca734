#pragma once

// Milliseconds that people need to react. Used to ignore presses meant for what the screen showed before.
namespace Reaction {
extern const double kGlance;      // to notice a change where the player is looking
extern const double kLook;        // to see something new
extern const double kRead;        // to read a short text
extern const double kPressAgain;  // presses less than this apart are repeats
}  // namespace Reaction
