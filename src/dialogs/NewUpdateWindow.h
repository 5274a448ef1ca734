#pragma once

#include "dialogs/SlidingWindow.h"
#include "hub/Neighbours.h"
#include "ui/Levels.h"

// Tells of a new version, or that there is none: what is new, how much of it has been loaded, and the reward.
// There is one at a time, over all screens but the table.
//
// The window of a forced update cannot be closed. Back goes through it, so that the game can still be left.
class NewUpdateWindow : public SlidingWindow {
 public:
  static constexpr int kLevel = Levels::kUpdate;

  // Takes the place of the window before.
  static NewUpdateWindow* showUpdate(const UpdateInfo& info);
  static NewUpdateWindow* showing() { return instance.get(); }

  explicit NewUpdateWindow(const UpdateInfo& info);

  void setOnUpdate(const Object* owner, std::function<void()> func) { m_onUpdate = {owner, std::move(func)}; }
  void setOnGetReward(const Object* owner, std::function<void()> func) {
    m_onGetReward = {owner, std::move(func)};
  }
  void setRewardStatu(bool canBeClaimed);
  // Without a size in bytes only the bar tells.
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
