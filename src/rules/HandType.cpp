#include "rules/HandType.h"

#include <algorithm>

namespace rules {

namespace {
// For the first two types, which depend on the moment of the win and not on the tiles.
bool never(const Hand&) {
  return false;
}
bool always(const Hand&) {
  return true;
}
}  // namespace

const std::array<HandType, 13> kHandTypes{{
    {1, "天胡", 6, false, "tianhu", never},
    {2, "地胡", 6, false, "dihu", never},
    {3, "清龙七对", 6, true, "qinglongqidui", [](const Hand& hand) { return hand.isQingLongQiDui(); }},
    {4, "龙七对", 5, true, "longqidui", [](const Hand& hand) { return hand.isLongQiDui(); }},
    {5, "清七对", 5, false, "qingqidui", [](const Hand& hand) { return hand.isQingQiDui(); }},
    {6, "清幺九", 5, false, "qingyaojiu", [](const Hand& hand) { return hand.isQingYaojiu(); }},
    {7, "清对", 4, false, "qingdui", [](const Hand& hand) { return hand.isQingDui(); }},
    {8, "将对", 4, false, "jiangdui", [](const Hand& hand) { return hand.isJiangDui(); }},
    {9, "清一色", 3, false, nullptr, [](const Hand& hand) { return hand.isQingYiSe(); }},
    {10, "带幺九", 3, false, nullptr, [](const Hand& hand) { return hand.isDaiYaoJiu(); }},
    {11, "七对", 3, false, nullptr, [](const Hand& hand) { return hand.isQiDui(); }},
    {12, "对对胡", 2, false, nullptr,
     [](const Hand& hand) { return hand.isDuiDuiHu() && hand.hasNoShunZi(); }},
    {13, "平胡", 1, false, nullptr, always},
}};

const HandType& paiTypeWhenHu(const Hand& hand, Opening opening) {
  if (opening == Opening::kHeavenly) return kHandTypes[0];
  if (opening == Opening::kEarthly) return kHandTypes[1];
  return *std::ranges::find_if(kHandTypes, [&](const HandType& type) { return type.fits(hand); });
}

}  // namespace rules
