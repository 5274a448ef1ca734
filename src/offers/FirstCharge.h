#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "core/Yuan.h"
#include "data/GameEvents.h"
#include "engine/Object.h"
#include "hub/Again.h"
#include "net/HttpModule.h"

class DrawingBase;

struct FirstChargeGift {
  std::string img, name;
};

// The gifts that come with a player's first purchase, in the server's words.
struct FirstChargeOffer {
  std::string title, desc, valdesc, gift_title, btn_title;
  std::vector<FirstChargeGift> goods;
  Yuan price;
  bool award = false;  // he has bought, and the gifts wait for him
};

// Knows whether the offer is open for the own player. It shows by itself once in a run, when the first answer
// says so, and never during a hand.
class FirstCharge : public Object, public Single<FirstCharge> {
 public:
  FirstCharge();

  void requestFirstChargeData();
  bool isFirstCharge() const;
  // Shows the offer on the current screen, if it is open.
  void onClickToShowView();

  void buy(Yuan price);
  // The gifts arrive also when the window has gone by then.
  void claim(DrawingBase& window);

 private:
  void onLoginResult(bool isLogin);
  void onPurse(UpdateUIParam);
  void onOffer(const WebReply& reply);
  void onAward(const WebReply& reply);
  void refreshView(bool dropsIn);

  std::optional<FirstChargeOffer> m_firstChargeData;
  int m_askedFor = 0;  // whose offer
  bool m_isNeedToShowView = true;
  Again m_askAgain;
};
