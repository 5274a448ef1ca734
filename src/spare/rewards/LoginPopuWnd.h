#pragma once

#include <functional>

#include "data/GameEvents.h"
#include "dialogs/CustomNode.h"
#include "hub/Neighbours.h"
#include "rewards/MainViewItem.h"
#include "rewards/SignPage.h"
#include "ui/TableView.h"

// "签到有礼": a list with the day's sign-in and the activities, and behind it the month with its gifts.
// Hiding ends it.
class LoginPopuWnd : public CustomNode {
 public:
  // `requireFreshRows` is called when a row's purchase has brought its coins.
  explicit LoginPopuWnd(std::function<void(LoginPopuWnd&)> requireFreshRows);

  // The list: the record "singData" and the records "activityData". A sign-in row with "signed" leads to the
  // month at once.
  void showRows(const JsonNode& data);

 private:
  void requireOpenSignNode();
  void getSignConfigCallBack(const WebReply& reply);
  void takeMonth(const JsonNode& state);

  // A claim that changes the month. `granted` hears only that answer; the others are told in the banner.
  void claimInMonth(const char* command, const nlohmann::json& data, const char* failed, const char* refused,
                    Servers::Answered granted);
  void requireSign(const char* failed);
  void requireResign();
  void requireGetGift(size_t slot, int key);
  void showGiftAnim(const WebReply& reply, Point at);

  void buyCard();
  void updateInfo();
  void getFirstRechargeGift(const std::string& apiUrl);
  void updataUIByGlobalEvent(UpdateUIParam change);

  std::function<void(LoginPopuWnd&)> m_requireFreshRows;
  DrawingBase *m_bg, *m_activityView, *m_signView;
  ListView* m_list;
  Ref<MainViewItem> m_signRow;
  Own<SignPage> m_page;
  bool m_isWaitingForRechargeResult = false;
};

// Opens it over the screen, once it is known how the player stands. No server names its rows: they are the
// sign-in and an activity of each kind.
void requireToShowLoginPopu(DrawingBase& screen);
