#pragma once

#include "core/EventDispatcher.h"

// While it lives, this key code is the back key too. No key of the remote or of a keyboard has it, and others
// still hear it.
class AndroidSimulator : public Object {
 public:
  static constexpr int kBackKey = 81;

  AndroidSimulator() {
    EventDispatcher::getInstance().registerEvent(Event::KeyDown, this, &AndroidSimulator::onKeyDown);
  }

 private:
  void onKeyDown(int key) {
    if (key == kBackKey) EventDispatcher::getInstance().dispatch(Event::Back);
  }
};
