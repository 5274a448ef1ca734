#pragma once

#include <functional>

#include "data/GameEvents.h"
#include "dialogs/CustomNode.h"
#include "hub/Services.h"
#include "rewards/MainViewItem.h"
#include "rewards/SignPage.h"
#include "ui/TableView.h"

// The popup "签到有礼": a list with the daily sign-in and the activities, and a page with the month's
// sign-ins and gifts. Once hidden, the popup cannot be shown again.
class LoginPopuWnd : public CustomNode {
 public:
  // `requireFreshRows` is called when coins that were bought with a row's button have arrived.
  explicit LoginPopuWnd(std::function<void(LoginPopuWnd&)> requireFreshRows);

  // Fills the list: the sign-in is in "singData", the activities are in "activityData". If "signed" is set,
  // the button of the sign-in row opens the page of the month.
  void showRows(const JsonNode& data);

 private:
  void requireOpenSignNode();
  void getSignConfigCallBack(const WebReply& reply);
  void takeMonth(const JsonNode& state);

  // Requests a sign-in or a gift. Calls `granted` if the server grants it. If not, the banner says so.
  void claimInMonth(const char* command, const nlohmann::json& data, const char* failed, const char* refused,
                    Servers::ReplyCallback granted);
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

// Requests the player's sign-in state and opens the popup over the screen. Makes the rows itself, since no
// server sends them: the sign-in and one activity of each kind.
void requireToShowLoginPopu(DrawingBase& screen);
