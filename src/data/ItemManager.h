#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "engine/Object.h"

// An item card that the player has.
struct Prop {
  std::string name, image, goodsdes;
  int num = 0;  // how many are left
  int cid = 0;
  std::optional<long long> endtime;  // seconds since 1970; nullopt: never expires

  static Prop parseData(const JsonNode& entry);
};

class ItemManager : public Single<ItemManager> {
 public:
  enum CardId {
    VIP_CID = 1,
    BUQIAN_CID,
    WANJIN_CID,
    GONGZAI_CID,
    TOUXIANG1_CID,
    HUANSANZHANG_CID,
    XUELIU_CID,
    TOUXIANG2_CID,
    JIANFANGJIAN2W_CID,
    JIANFANGJIAN5W_CID,
  };

  std::vector<Prop> myItemList;
  bool isKnown = false;  // the server has sent the list

  // Called when the player logs out or another one logs in.
  void forget() {
    myItemList.clear();
    isKnown = false;
  }

  int getCardNum(int cid) const;
  // False when the player has no such card.
  bool removeCard(int cid, int count);

  // The name and the picture of a card; empty if it has none.
  static std::string ItemCardName(int cid);
  static std::string itemImgTable(int cid);
};
