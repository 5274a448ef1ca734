#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "core/Anim.h"
#include "core/Json.h"
#include "ui/Button.h"

// How a player stands in the month's sign-in.
struct SignMonth {
  struct Gift {
    enum Status { kClaimed = 1, kClaimable = 2 };  // with any other it is not earned yet
    int key;                                       // the server's
    long long status;
  };

  int signTimes = 0, unSignTimes = 0;  // days up to today, which is not missed before it is over
  bool isTodaySigned = false;
  std::optional<long long> buqian;  // re-sign cards
  std::vector<Gift> gifts;

  // None when the state does not tell which day it is.
  static std::optional<SignMonth> parse(const JsonNode& state);
};

// Shows the month on the layout's "signView": the counts, the two buttons and the five gifts.
class SignPage : public Object {
 public:
  static constexpr size_t kSlots = 5;

  struct Actions {
    std::function<void()> sign, resign, buyCard;
    std::function<void(size_t slot, int key)> claimGift;
  };
  SignPage(DrawingBase& view, Actions actions);

  void showMonth(SignMonth month);
  void showCards(long long count);
  // The stored reply of "getSignConfig", with the gifts' captions and pictures.
  void showConfig(const JsonNode& config);
  // A gift that waits, or else what can be done for today or for the days that were missed.
  Button& firstButton() const;

  // A week day's label. The page itself has no row of them.
  static Own<Image> createWeekNameItem(const std::string& str, double x, double y);

 private:
  // `name` followed by the slot's number.
  template <class T>
  T& ofSlot(size_t slot, const std::string& name) const;
  std::optional<long long> statusOf(size_t slot) const;
  void drawGifts();
  void onResignClick();
  void onGiftClick(size_t slot);

  DrawingBase& m_view;
  Actions m_actions;
  SignMonth m_month;
  long long m_buqiankaNum = 0;
  JsonNode m_config;
  TimerAnim m_giftAnim;
};
