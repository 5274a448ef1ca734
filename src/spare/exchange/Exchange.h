#pragma once

#include <functional>
#include <string>

#include "platform/ProductManager.h"
#include "ui/Looks.h"

// What the exchange popup, the mall with tabs and the own items do alike.

// Of an item that has no picture of its own.
inline constexpr const char* kGiftPicture = "newHall/userInfo/default.png";

// "2000金币", "100积分与500金币". Empty for a payment that is not known.
std::string costText(const ExchangeInfo& item);

// False, and the banner says so, when the player holds as many as one may.
bool checkLimit(const ExchangeInfo& item);

struct ExchangeOrder {
  int number = 1;
  std::string remark{};  // where real goods go
};
// Behind a wait on the window. The banner tells how it went; `done` hears of a success for which the player
// has waited.
void postExchange(DrawingBase& window, const ExchangeInfo& item, const ExchangeOrder& order,
                  std::function<void()> done = {});
