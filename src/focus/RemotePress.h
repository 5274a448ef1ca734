#pragma once

#include <vector>

#include "core/Anim.h"
#include "core/DrawingBase.h"

// Buttons that the remote has pressed: they look pressed for a moment, and then something follows.
class RemotePress {
 public:
  static constexpr double kDuration = 100;

  // A new press. What the one before changed looks as it did, and nothing follows from it any more.
  void begin();
  // Shows the picture on the drawing, or greys it where there is none.
  void show(DrawingBase* drawing, const std::string& pressedFile);
  void then(std::function<void()> func);
  bool isPending() const { return bool(m_timer); }

 private:
  std::vector<Ref<DrawingBase>> m_shown;
  TimerAnim m_timer;
};
