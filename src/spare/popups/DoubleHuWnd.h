#pragma once

#include "data/GameConfig.h"
#include "popups/PopupWindow.h"

// The choice between taking a win and doubling it: the player's, or another player's that he waits for. The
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
