#pragma once

#include <array>

#include "rules/Hand.h"

namespace rules {

// What a winning hand is called and worth, before roots, kongs and the bonuses of a kong.
struct HandType {
  int paiType;
  const char* name;
  int fan;
  bool isNamedAfterRoot;  // which then does not count again
  const char* banner;     // the picture of its name, where it is big enough for one
  bool (*fits)(const Hand& hand);
};

// A win before the table has really begun to play.
enum class Opening { kNone, kHeavenly, kEarthly };

// All thirteen, the best name first. The first that fits counts.
extern const std::array<HandType, 13> kHandTypes;

const HandType& paiTypeWhenHu(const Hand& hand, Opening opening);

}  // namespace rules
