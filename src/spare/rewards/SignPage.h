#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "core/Anim.h"
#include "core/Json.h"
#include "ui/Button.h"

// A player's sign-ins in this month.
struct SignMonth {
  struct Gift {
    enum Status { kClaimed = 1, kClaimable = 2 };  // any other: not earned yet
    int key;                                       // the server's number for the gift
    long long status;
  };

  int signTimes = 0, unSignTimes = 0;  // signed and missed days; today never counts as missed
  bool isTodaySigned = false;
  std::optional<long long> buqian;  // number of re-sign cards, which make up for missed days
  std::vector<Gift> gifts;

  // Returns nullopt if the state has no valid time.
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
  // Shows the gifts' captions and pictures from a reply to "getSignConfig".
  void showConfig(const JsonNode& config);
  // Returns the button of a gift that can be claimed, else the button for today or for missed days.
  Button& firstButton() const;

  // Makes the label of a weekday. The page itself does not use it.
  static Own<Image> createWeekNameItem(const std::string& str, double x, double y);

 private:
  // Returns the slot's control named `name` + the slot's number. With an empty name, returns the slot itself.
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
