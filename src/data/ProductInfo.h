#pragma once

#include <optional>
#include <string>

#include "core/Yuan.h"
#include "data/PlatformConfig.h"

// Something that is sold for money.
struct ProductInfo {
  enum Type { kTypeMoney = 0, kTypeTalvocoin = 1 };  // others are items

  int id = 0;
  Yuan pamount;  // the price
  int ptype = kTypeMoney;
  long long pcoins = 0;  // premium coins bought
  long long pchips = 0;  // coins bought
  int sortId = 0;

  std::string getname;
  std::string getothername1;  // shown instead of the price, unless empty
  std::string desc;
  std::string url1;     // the picture's address
  std::string url2;     // the number of its badge in the mall: 3 means "hot"
  std::string paycode;  // billing code, only in China Telecom's edition

  bool sim1 = false, sim2 = false, sim3 = false;  // payable through China Mobile, Unicom, Telecom
  std::optional<int> toVip;                       // the VIP level it is meant for

  PayScene payScene;     // where the purchase started; set before buying
  std::string currency;  // the price's unit as the offer shows it; empty for ￥
};
