#pragma once

#include "core/Json.h"
#include "data/ProductInfo.h"
#include "dialogs/SlidingWindow.h"
#include "hub/RetryTimer.h"
#include "net/HttpModule.h"
#include "offers/BankraptcyClock.h"

// The relief window for a bankrupt player: free coins once a wait is over, and below them a package to buy.
// Claimed coins arrive even if the dialog has closed by then.
class BankruptcyDlg : public SlidingWindow {
 public:
  static inline Ref<BankruptcyDlg> instance;  // the one that globalShowBankruptcyDlg has opened

  explicit BankruptcyDlg(const PayScene& room);
  // Also closes the dialog.
  void hide() override;

  // Enters a room of this level. With `leaveTable`, leaves the table, and the lobby chooses the room itself.
  static void toRoom(int level, const std::function<void()>& leaveTable = {});

 private:
  enum class Relief { Waiting, Claimable, Claimed };

  static void onClaimReply(const WebReply& reply);

  void linkButtons();
  void setRelief(Relief relief);
  void askForWaitingTime();
  void onWaitingTime(const WebReply& reply);
  void onWaittingTimeOut();
  void onGetMoneyBtn();
  void initBuyInfo();
  void onRecommendedPrices(const WebReply& reply);
  void offer(std::optional<ProductInfo> product);
  void onCertainBtn();

  PayScene m_room;
  std::optional<ProductInfo> m_product;
  Relief m_relief = Relief::Waiting;
  Button *m_returnBtn, *m_certainBtn, *m_getMoneyBtn;
  BankraptcyClock m_clock;
  RetryTimer m_retry{true};
};
