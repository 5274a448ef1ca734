#include "data/ItemManager.h"

#include <algorithm>
#include <map>

namespace {
struct Card {
  const char* name;
  const char* picture;
};

const std::map<int, Card> kCards = {
    {ItemManager::VIP_CID, {"VIP卡", ""}},
    {ItemManager::BUQIAN_CID, {"补签卡", "newHall/mall/popu/card_2.png"}},
    {ItemManager::WANJIN_CID, {"10000金币", ""}},
    {ItemManager::GONGZAI_CID, {"公仔", ""}},
    {ItemManager::TOUXIANG1_CID, {"1号头像框", "newHall/mall/popu/card_5.png"}},
    {ItemManager::HUANSANZHANG_CID, {"换三张卡", "newHall/mall/popu/card_6.png"}},
    {ItemManager::XUELIU_CID, {"血流卡", "newHall/mall/popu/card_7.png"}},
    {ItemManager::TOUXIANG2_CID, {"2号头像卡", ""}},
    {ItemManager::JIANFANGJIAN2W_CID, {"2W卡", "newHall/mall/popu/card_9.png"}},
    {ItemManager::JIANFANGJIAN5W_CID, {"5W卡", "newHall/mall/popu/card_10.png"}},
};

Card cardOf(int cid) {
  const auto found = kCards.find(cid);
  return found == kCards.end() ? Card{"", ""} : found->second;
}
}  // namespace

std::string ItemManager::ItemCardName(int cid) {
  return cardOf(cid).name;
}
std::string ItemManager::itemImgTable(int cid) {
  return cardOf(cid).picture;
}

Prop Prop::parseData(const JsonNode& entry) {
  return {
      .name = GetStrFromJsonTable(entry, "name"),
      .image = GetStrFromJsonTable(entry, "image"),
      .goodsdes = GetStrFromJsonTable(entry, "goodsdes"),
      .num = int(GetIntFromJsonTable(entry, "num")),
      .cid = int(GetIntFromJsonTable(entry, "cid")),
      .endtime = entry["endtime"].integer(),
  };
}

int ItemManager::getCardNum(int cid) const {
  int count = 0;
  for (const Prop& card : myItemList)
    if (card.cid == cid) count += card.num;
  return count;
}

bool ItemManager::removeCard(int cid, int count) {
  if (count == 0) return true;
  const auto card =
      std::find_if(myItemList.begin(), myItemList.end(), [cid](const Prop& it) { return it.cid == cid; });
  if (card == myItemList.end()) return false;
  card->num -= count;
  return true;
}
