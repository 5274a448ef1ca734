#pragma once

#include "data/GameConfig.h"
#include "popups/PopupWindow.h"

// The choice between taking a win and doubling it: the own one, or another's that the player waits for. The
// delegate hears "onHuBtnClick" or "onDoubleBtnClick".
class DoubleHuWnd : public PopupWindow {
 public:
  struct HuData {
    int fansNum;
    Coins ifHuMoney, ifPassMoney;
  };

  DoubleHuWnd();
  void showHuWnd(bool isMyChoice, const HuData& huData);
};
