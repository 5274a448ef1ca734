#pragma once

#include "core/EventDispatcher.h"

// While this object exists, a KeyDown event with the code kBackKey also triggers Event::Back. No key of the
// remote or of a keyboard has this code, so other code must send the event.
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
