#pragma once

#include "data/GameEvents.h"
#include "dialogs/CustomNode.h"
#include "platform/ProductManager.h"

// Buys some of one item card. Hiding ends it, and so does a purchase; its callback hears of both.
class ExchangePopu : public CustomNode {
 public:
  // For the card of this id, at most for the life of its owner. The exchange list must have come
  // (ProductManager::m_exchangeFlag). When it has no such card nothing opens, and the banner says so.
  static ExchangePopu* openFor(int cid, DrawingBase& owner);
  // Asks for the list first, behind a wait.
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
