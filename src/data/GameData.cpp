#include "data/GameData.h"

#include "core/GameString.h"
#include "data/DataFile.h"

namespace {
std::set<int> pricesOf(const JsonNode& list) {
  std::set<int> prices;
  list.each(
      [&](const std::string&, const JsonNode& price) { prices.insert(int(price.integer().value_or(0))); });
  return prices;
}
}  // namespace

GameData::GameData() {
  GameString::load("strings");
  const JsonNode billing = dataFile("billing");
  billing["mobileCollide"].each([this](const std::string& price, const JsonNode& code) {
    constants.mobileCollide[price] = code.text().value_or("");
  });
  constants.TelePay = pricesOf(billing["TelePay"]);
  constants.UnicomPay = pricesOf(billing["UnicomPay"]);
  constants.YidongMMPay = pricesOf(billing["YidongMMPay"]);
}
