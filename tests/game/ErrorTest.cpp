#include "GameFixture.h"
#include "core/Anim.h"
#include "core/Prop.h"
#include "core/StateMachine.h"
#include "engine/Log.h"

namespace {
struct Errors : GameFixture {
  // Throws an error from inside the game's code.
  void fail(const std::string& text) {
    const TimerAnim wrong = callAfter(0, nullptr, [&] { throw GameError(text); });
    pass(2 * Reaction::kSeeTime);
  }
};

struct Live {
  int drawings, values, properties;
  bool operator==(const Live&) const = default;
};
Live live() {
  return {DrawingBase::liveCount(), AnimBase::liveCount(), PropBase::liveCount()};
}
}  // namespace

TEST_F(Errors, areShownAndOkOrBackStartsAnewWithoutEnd) {
  startGame();
  std::vector<Live> lives;
  for (int time = 0; time < 10; ++time) {
    ASSERT_TRUE(until([&] { return offersTheDailyReward(); })) << time;
    pass(2000);
    lives.push_back(live());
    fail("牌桌坏了" + std::to_string(time));
    EXPECT_TRUE(shows("牌桌坏了" + std::to_string(time)));
    EXPECT_FALSE(shows("每日签到礼包"));
    EXPECT_EQ(highlighted(), "confirm");
    press(time % 2 == 0 ? Key::Ok : Key::Back);
  }
  // The second start also shows a notice, so its counts are left out.
  lives.erase(lives.begin() + 1);
  for (const Live& each : lives) EXPECT_EQ(each, lives.front());
}

TEST_F(Errors, inAnyPartOfAFrameLeadToTheSameScreen) {
  startGame();
  StateMachine::getInstance().registerState(99, []() -> Own<State> { throw GameError("没有这个画面"); });
  settle();
  // The error is thrown when one screen is paused and the next is not made yet.
  const TimerAnim change = callAfter(0, nullptr, [] { StateMachine::getInstance().changeState(99); });
  pass(100);
  EXPECT_TRUE(shows("没有这个画面"));
  // An error on the error screen itself.
  fail("又坏了");
  EXPECT_TRUE(shows("又坏了"));
  press(Key::Ok);
  EXPECT_TRUE(until([&] { return myself().mid > 0; }));
}
