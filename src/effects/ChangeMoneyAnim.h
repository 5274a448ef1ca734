#pragma once

#include <optional>

#include "core/DrawingBase.h"
#include "core/Res.h"
#include "data/GameConfig.h"

// An amount of coins in digit pictures, or a gift's picture, that floats up. It has the size of what it shows
// and is hidden until `show`.
class ChangeMoneyAnim : public Node {
 public:
  // Under an amount, which stands over portraits and tiles.
  static constexpr const char* kPlate = "ui/toast_bg.png";

  struct Look {
    std::optional<PictureSource> img;  // in place of the amount
    bool delay = true;                 // closes itself 2800 ms after `show`
    bool bAni = true;                  // without it the figure stands still for good
  };
  ChangeMoneyAnim(Coins money, Point pos) : ChangeMoneyAnim(money, pos, Look{}) {}
  ChangeMoneyAnim(Coins money, Point pos, const Look& look);

  void show();
  // Shows this one and closes the earlier one, but not before that has had time to be read.
  void showInPlaceOf(ChangeMoneyAnim& earlier);
  // Called when it has gone, whoever ended it.
  void setOnEnd(Handler<void()> func) { m_onEnd = std::move(func); }

 private:
  void onClose() override;
  void makeWayIfRead();

  Look m_look;
  Node* m_moneyNode;
  bool m_read = false;
  Ref<ChangeMoneyAnim> m_next;
  Handler<void()> m_onEnd;
  TimerAnim m_reading, m_life;
};
