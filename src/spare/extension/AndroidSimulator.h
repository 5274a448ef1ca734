#pragma once

#include "core/EventDispatcher.h"

// While it lives, Q on a desktop's keyboard is the back key too. Others still hear the key.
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
