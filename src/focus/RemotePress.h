#pragma once

#include <vector>

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Makes buttons look pressed for kDuration milliseconds after a key press, and then runs an action.
class RemotePress {
 public:
  static constexpr double kDuration = 100;

  // Starts a new press: the previous press's buttons look normal again, and its action is cancelled.
  void begin();
  // Makes the drawing look pressed: shows the picture or, if the file name is empty, a grey tint.
  void show(DrawingBase* drawing, const std::string& pressedFile);
  void then(std::function<void()> func);
  bool isPending() const { return bool(m_timer); }

 private:
  std::vector<Ref<DrawingBase>> m_shown;
  TimerAnim m_timer;
};
