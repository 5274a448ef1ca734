#pragma once

#include "dialogs/SlidingWindow.h"
#include "offers/FirstCharge.h"

// The window of the first-charge offer: its gifts, and one button that buys or, after that, claims.
// FirstCharge opens it.
class FirstChargeView : public SlidingWindow {
 public:
  static constexpr const char* kClaimLabel = "领  取";
  static inline Ref<FirstChargeView> instance;

  // For `untilSeen` milliseconds arrows don't lead to the buy button: they may be meant for something else.
  explicit FirstChargeView(const FirstChargeOffer& offer, double untilSeen = 0);

 private:
  void writeTexts(const FirstChargeOffer& offer);
  void showGifts(const std::vector<FirstChargeGift>& goods);
  void onCloseBtn();
  void buy(Yuan price);

  DrawingBase& m_frame;
  TimerAnim m_seen;
};
