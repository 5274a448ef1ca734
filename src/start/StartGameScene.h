#pragma once

#include "core/GameScene.h"
#include "focus/TVFocusList.h"
#include "net/SwitchNetConfig.h"

// The view of the start screen: the player's data, three ways to play, and buttons that open windows.
class StartGameScene : public GameScene {
 public:
  static constexpr Command<> updataUserInfo{1};
  static constexpr Command<> showRewardView{2};
  static constexpr Command<> backKey{3};

  StartGameScene(const LayoutNode& layout, GameController& controller);

  void resume() override;

 private:
  void onClose() override;
  void addTVComponent();
  void bindButtons();
  void addServerButtons();

  void onUpdataUserInfo();
  void onShowRewardView();
  void onBackEvent();

  void onHelpBtn();
  void onQuickStartBtn();
  void onAddMoneyBtn();
  void onGameHallBtn();
  void onConsoleBtn();
  void onServerBtn(SwitchNetConfig::ServerKind kind);
  // Leaves for another screen, and remembers the button to highlight when the player returns.
  void leaveTo(int state, std::optional<int> button);

  Own<TVFocusList> m_startGameLists;
  Ref<DrawingBase> m_rewardSignView;
};
