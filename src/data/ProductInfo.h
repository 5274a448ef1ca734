#pragma once

#include "data/PlatformConfig.h"

// Something that is sold for money.
struct ProductInfo {
  enum Type { kTypeMoney = 0, kTypeTalvocoin = 1 };  // others are items

  int id = 0;
  int pamount = 0;  // the price in yuan
  int ptype = kTypeMoney;
  PayScene payScene;  // where the purchase started; the buyer sets it
};
