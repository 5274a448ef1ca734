#pragma once

#include "data/GameEvents.h"
#include "dialogs/CustomNode.h"
#include "platform/ProductManager.h"

// Buys one or more of an item, such as a re-sign card. Closes when it is hidden, and after a purchase.
class ExchangePopu : public CustomNode {
 public:
  // Opens the popup for the item with this card id. It closes with `owner`. The exchange list must be loaded
  // (ProductManager::m_exchangeFlag). Returns nullptr if the item is not for sale; the banner says so.
  static ExchangePopu* openFor(int cid, DrawingBase& owner);
  // Loads the exchange list first, and shows a loading popup meanwhile.
  static void askAndOpenFor(int cid, DrawingBase& owner);

  explicit ExchangePopu(ExchangeInfo item);

  void hide() override;

 private:
  void onClickMinusBtn();
  void onClickPlusBtn();
  void onClickBuyBtn();
  void updateTotalText(UpdateUIParam = {});

  ExchangeInfo m_item;
  int m_quantity = 1;
  DrawingBase* m_frame;
};
