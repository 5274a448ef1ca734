#include "core/Reaction.h"

// These are guesses: watch somebody on a sofa, and change them here.
const double Reaction::kGlance = 250;
const double Reaction::kLook = 500;
const double Reaction::kRead = 1000;
const double Reaction::kPressAgain = 750;
