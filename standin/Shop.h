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
  int mark = 0;     // label: 1 great value, 2 cheaper, 3 popular; 0 none
  int picture = 0;  // from 1, a few coins, to 6, a chest of them
};

const std::vector<Product>& products();

// The products in the form that the client expects, and the recommended price for each room level.
nlohmann::json productList(const std::string& pictureBaseUrl);
nlohmann::json recommendedPrices();
