#pragma once

#include "dialogs/SlidingWindow.h"
#include "hub/Services.h"
#include "ui/Levels.h"

// Shows what is new in a version, the progress of its download, and the reward for updating; or says that
// there is no new version. There is only one such window at a time, and none at a table.
//
// A forced update's window cannot be closed. Back works on the screen below it, to leave the game.
class NewUpdateWindow : public SlidingWindow {
 public:
  static constexpr int kLevel = Levels::kUpdate;

  // Opens the window, and closes an earlier one.
  static NewUpdateWindow* showUpdate(const UpdateInfo& info);
  static NewUpdateWindow* showing() { return instance.get(); }

  explicit NewUpdateWindow(const UpdateInfo& info);

  void setOnUpdate(const Object* owner, std::function<void()> func) { m_onUpdate = {owner, std::move(func)}; }
  void setOnGetReward(const Object* owner, std::function<void()> func) {
    m_onGetReward = {owner, std::move(func)};
  }
  void setRewardStatu(bool canBeClaimed);
  // `totalSize`: bytes. If it is 0, only the bar shows the progress.
  void setProgress(int percent, long long totalSize = 0);

 protected:
  bool onBack() override;

 private:
  void setMoneyText(Coins money, Coins talvocoin);
  void linkButtons();

  static inline Ref<NewUpdateWindow> instance;

  bool m_forceUpdate;
  Handler<void()> m_onUpdate, m_onGetReward;
  Button *m_closeBtn, *m_updateBtn, *m_rewardBtn;
};
