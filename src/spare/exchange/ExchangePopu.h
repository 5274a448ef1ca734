#pragma once

#include "data/GameEvents.h"
#include "dialogs/CustomNode.h"
#include "platform/ProductManager.h"

// Buys one or more of an item card. Hiding closes the popup; a purchase hides it.
class ExchangePopu : public CustomNode {
 public:
  // Opens the popup for the card with this id, until `owner` closes. The exchange list must be loaded
  // (ProductManager::m_exchangeFlag). If the card is not for sale, only the banner says so.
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
