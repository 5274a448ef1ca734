#pragma once

#include <array>

#include "rules/Hand.h"

namespace rules {

// What a winning hand is called and worth. Roots, kongs, and a win on or right after a kong add more fan.
struct HandType {
  int paiType;
  const char* name;
  int fan;
  bool isNamedAfterRoot;  // the type already includes one root, so a win counts one root fewer
  const char* banner;     // file name of its banner; nullptr for cheap types, which have none
  bool (*fits)(const Hand& hand);
};

// A win at the very start: heavenly on the dealer's first draw, earthly on his first discard.
enum class Opening { kNone, kHeavenly, kEarthly };

// All thirteen types, the most valuable first. The first that fits counts.
extern const std::array<HandType, 13> kHandTypes;

const HandType& paiTypeWhenHu(const Hand& hand, Opening opening);

}  // namespace rules
