#pragma once

#include "game/Television.h"

struct Start : Television {
  // The start screen with the player logged in and nothing over it.
  void comeIn() {
    turnOn();
    ASSERT_TRUE(until([&] { return shows("每日签到礼包"); }));
    pass(1000);
    press(Key::Back);
    settle();
    ASSERT_EQ(lit(), "quick_start_btn");
  }
};
