#pragma once

#include <optional>

#include "core/DrawingBase.h"
#include "core/Res.h"
#include "data/GameConfig.h"

// An amount of coins in digit pictures, or a gift's picture, that floats up. It has the size of what it shows
// and is hidden until `show`.
class ChangeMoneyAnim : public Node {
 public:
  // The background of an amount, which is shown on top of avatars and tiles.
  static constexpr const char* kPlate = "ui/toast_bg.png";

  struct Look {
    std::optional<PictureSource> img;  // shown in place of the amount
    bool delay = true;                 // closes itself 2800 ms after `show`
    bool bAni = true;                  // false: it neither moves nor closes itself
  };
  ChangeMoneyAnim(Coins money, Point pos) : ChangeMoneyAnim(money, pos, Look{}) {}
  ChangeMoneyAnim(Coins money, Point pos, const Look& look);

  void show();
  // Closes `earlier` as soon as it has been shown long enough to be read, and shows this figure instead.
  void showInPlaceOf(ChangeMoneyAnim& earlier);
  // Called when it is closed, for whatever reason.
  void setOnEnd(Handler<void()> func) { m_onEnd = std::move(func); }

 private:
  void onClose() override;
  void showNextIfRead();

  Look m_look;
  Node* m_moneyNode;
  bool m_read = false;
  Ref<ChangeMoneyAnim> m_next;
  Handler<void()> m_onEnd;
  TimerAnim m_reading, m_life;
};
