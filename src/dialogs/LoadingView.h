#pragma once

#include "core/StateMachine.h"
#include "dialogs/CustomNode.h"

// The loading screen on the way to a table: running dots, a tip, and a button that takes it away. There is
// one at a time. It leaves by itself once the screen that it bridges to is there.
class LoadingView : public CustomNode {
 public:
  // For the life of the node; without one it stays while the screens change. Nothing happens while one is up.
  static void play(DrawingBase* node = nullptr);
  // The one that is up does not leave by itself: it stays as long as this screen, which hears when the player
  // gives up waiting.
  static void stayFor(DrawingBase& screen, std::function<void()> onCancel);
  static void stop();
  // Slides away to the left. Who has pressed its button just before gives up all the same.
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
