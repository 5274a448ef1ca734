#pragma once

#include "core/StateMachine.h"
#include "dialogs/CustomNode.h"

// The loading screen on the way to a table: running dots, a tip, and a button to cancel. There is only one at
// a time. It slides away by itself once the next screen is there.
class LoadingView : public CustomNode {
 public:
  // Opens the loading screen. It closes with `node`; without one it outlasts the current screen.
  static void play(DrawingBase* node = nullptr);
  // Keeps the loading screen until slideAway() or stop() is called, or `screen` closes. `onCancel` is called
  // when the player cancels.
  static void stayFor(DrawingBase& screen, std::function<void()> onCancel);
  static void stop();
  // Slides the screen away to the left. A cancel that was pressed just before still counts.
  static void slideAway();
  static bool loaded() { return bool(instance); }

  LoadingView();
  void hide() override;

 private:
  void onTick(int ticks);

  static inline Ref<LoadingView> instance;

  DrawingBase* m_dots;
  TimerAnim m_loadingAnim;
  Handler<void()> m_cancel;
  Ref<State> m_from;  // the screen that is being left
};
