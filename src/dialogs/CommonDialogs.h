#pragma once

#include "dialogs/AnimationAwardTips.h"
#include "dialogs/Banner.h"
#include "dialogs/BroadcastMsgManager.h"
#include "dialogs/CustomNode.h"
#include "hub/Neighbours.h"

// What speaks to the player on every screen, in the order in which it lives: after the hub, and gone before
// it.
class CommonDialogs : public Messages {
 public:
  void showMsg(const std::string& text) override { m_banner->showMsg(text); }
  void showSticky(const std::string& text) override { m_unautoBanner->showMsg(text); }
  void hideSticky() override { m_unautoBanner->hide(); }
  // Over the current screen.
  void showNotice(const std::string& title, const std::string& text) override;

 private:
  PopupRoot m_popups;
  Own<UnautoBanner> m_unautoBanner = make<UnautoBanner>();
  Own<Banner> m_banner = make<Banner>();
  AnimationAwardTips m_awardTips;
  BroadcastMsgManager m_broadcasts;
};
