#include "core/Reaction.h"

// These are estimates. To improve them, watch somebody play.
const double Reaction::kGlance = 250;
const double Reaction::kLook = 500;
const double Reaction::kRead = 1000;
const double Reaction::kPressAgain = 750;
