#pragma once

// How fast people see and press, in milliseconds. Used to ignore presses meant for what was there before.
namespace Reaction {
extern const double kGlance;      // to notice a change where he is looking
extern const double kLook;        // to see something new
extern const double kRead;        // to read a short text
extern const double kPressAgain;  // presses less than this apart are repeats
}  // namespace Reaction
