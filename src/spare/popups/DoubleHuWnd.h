#pragma once

#include "data/GameConfig.h"
#include "popups/PopupWindow.h"

// Lets the player choose between taking a win and doubling it, or shows that another player is choosing. The
// delegate is called with "onHuBtnClick" or "onDoubleBtnClick".
class DoubleHuWnd : public PopupWindow {
 public:
  struct HuData {
    int fansNum;
    Coins ifHuMoney, ifPassMoney;
  };

  DoubleHuWnd();
  void showHuWnd(bool isMyChoice, const HuData& huData);
};
