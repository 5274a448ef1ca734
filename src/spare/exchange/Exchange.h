#pragma once

#include <functional>
#include <string>

#include "platform/ProductManager.h"
#include "ui/Looks.h"

// Shared by the exchange popup, the mall with tabs and the window of the player's items.

// For an item that has no picture of its own.
inline constexpr const char* kGiftPicture = "newHall/userInfo/default.png";

// Returns the price, such as "2000金币" or "100积分与500金币". Empty for an unknown kind of payment.
std::string costText(const ExchangeInfo& item);

// Returns false if the player already has as many of the item as allowed. The banner then says so.
bool checkLimit(const ExchangeInfo& item);

struct ExchangeOrder {
  int number = 1;
  std::string remark{};  // the delivery address of real goods
};
// Sends the order and shows a loading popup on `window`. The banner shows the result. `done` is called after
// a success, unless the player has cancelled the wait.
void postExchange(DrawingBase& window, const ExchangeInfo& item, const ExchangeOrder& order,
                  std::function<void()> done = {});
