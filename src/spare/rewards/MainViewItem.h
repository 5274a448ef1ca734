#pragma once

#include <functional>
#include <string>

#include "core/Anim.h"
#include "core/Json.h"
#include "ui/Adapter.h"

// A row of the sign-in popup's list: the sign-in itself, or an activity with its one button.
class MainViewItem : public RowView {
 public:
  static constexpr double kWidth = 880, kHeight = 116;
  enum ButtonType { kRecharge = 1, kActivity, kReward };

  struct Record {
    JsonNode fields;
    bool isSign;
    // False if a field is missing that the row needs.
    bool isWhole() const;
  };
  // The popup's functions that the rows call.
  struct Actions {
    std::function<void()> sign, openSignPage, onPaymentStarted;
    std::function<void(const std::string& apiUrl)> getGift;
  };
  MainViewItem(const Record& record, Actions actions);

  // For the sign-in row: counts today as signed, but only once. The button then opens the page of the month.
  void showSigned();

 private:
  void buildSignRow();
  void buildActivityRow();
  void addIcon(const std::string& file);
  void addButton(const std::string& label);
  void showSignCount();
  void rechargeAction();
  void activityAction();
  void onActivityOpened() { m_pageIsDue.reset(); }

  JsonNode m_record;
  Actions m_actions;
  Text *m_label = nullptr, *m_count = nullptr, *m_unit = nullptr;
  long long m_signCount = 0;
  bool m_isSigned = false;
  TimerAnim m_pageIsDue;
};
