#include "standin/Shop.h"

#include "standin/RoomLevels.h"

using nlohmann::json;

const std::vector<Product>& products() {
  static const std::vector<Product> products = {
      {1, 6, 60000, "6万金币", "畅玩一整晚", 0},
      {2, 12, 130000, "13万金币", "多送1万金币", 0},
      {3, 30, 350000, "35万金币", "多送5万金币", 3},
      {4, 50, 600000, "60万金币", "多送10万金币", 0},
      {5, 98, 1250000, "125万金币", "多送27万金币", 1},
      {6, 198, 2800000, "280万金币", "多送82万金币", 1},
      {7, 30, 360000, "36万金币", "限时特惠，多送6万金币", 2},
  };
  return products;
}

const std::vector<Card>& cards() {
  static const std::vector<Card> cards = {
      {2, 2000, "补签卡", "补上漏掉的一天签到"},
      {6, 5000, "换三张卡", "开一桌换三张"},
      {7, 8000, "血流卡", "开一桌血流成河"},
  };
  return cards;
}

json productList() {
  json list = json::array();
  for (const Product& it : products()) {
    json details = {{"desc", it.description}, {"sim1", 1}, {"sim2", 1}, {"sim3", 1}, {"tovip", it.id - 1}};
    if (it.mark != 0) details["url2"] = std::to_string(it.mark);
    list.push_back({{"id", it.id},
                    {"ptype", 0},
                    {"pmode", 1},
                    {"pamount", it.price},
                    {"pchips", it.coins},
                    {"getname", it.name},
                    {"sortid", it.id},
                    {"desc", details.dump()}});
  }
  return list;
}

json exchangeList() {
  json list = json::array();
  for (const Card& it : cards())
    list.push_back({{"id", it.id},
                    {"cid", it.id},
                    {"name", it.name},
                    {"goodsdes", it.description},
                    {"goodstype", 1},
                    {"moneytype", 1},
                    {"money", it.price},
                    {"m_sort", it.id}});
  return list;
}

json recommendedPrices() {
  json prices;
  for (const RoomLevel& it : roomLevels())
    prices[std::to_string(it.level)] = products().at(it.level - 1).price;
  return prices;
}
