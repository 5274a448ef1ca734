#pragma once
#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// A package of coins that can be bought.
struct Product {
  int id = 0;
  int price = 0;  // yuan
  int64_t coins = 0;
  std::string name, description;
  int mark = 0;  // 1 great value, 2 cheaper, 3 popular; 0 none
};

// A card that coins can be exchanged for.
struct Card {
  int id = 0;
  int64_t price = 0;
  std::string name, description;
};

const std::vector<Product>& products();
const std::vector<Card>& cards();

// The lists as the client asks for them, and the price recommended for each room level.
nlohmann::json productList();
nlohmann::json exchangeList();
nlohmann::json recommendedPrices();
