#pragma once

#include <array>

#include "rules/Hand.h"

namespace rules {

// What a winning hand is called and worth, before roots, kongs and the bonuses of a kong.
struct HandType {
  int paiType;
  const char* name;
  int fan;
  bool isNamedAfterRoot;  // one root is in the name and does not count again
  const char* banner;     // file name of its banner; nullptr for types too small for one
  bool (*fits)(const Hand& hand);
};

// A win at the very start: heavenly on the dealer's first draw, earthly on his first discard.
enum class Opening { kNone, kHeavenly, kEarthly };

// All thirteen, the best name first. The first that fits counts.
extern const std::array<HandType, 13> kHandTypes;

const HandType& paiTypeWhenHu(const Hand& hand, Opening opening);

}  // namespace rules
