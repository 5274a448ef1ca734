#include "effects/EventTimelines.h"

namespace {
using Run = FrameAnimation::Run;
using Timeline = FrameAnimation::Timeline;

constexpr Run hold(int frame, int ticks) {
  return {frame, frame, ticks, 1};
}
constexpr Run hidden(int ticks) {
  return hold(FrameAnimation::kHidden, ticks);
}
constexpr Run run(int from, int to, int ticksEach = 1) {
  return {from, to, ticksEach, 1};
}
// Repeats until the animation ends.
constexpr Run cycle(int from, int to, int ticksEach = 1) {
  return {from, to, ticksEach, 100};
}
constexpr Run stay(int frame) {
  return cycle(frame, frame);
}

constexpr FrameRange kLight{"light_bg", "light_", 1, 2};
constexpr Point kWideLight{400, 228};

// clang-format off
Timeline peng() {
  return {"AnimationPeng", 150, 15, {280, 250}, {
      {{"pengPin", "peng", 1, 13}, 0, {run(0, 12)}}}};
}

// Layers: money, panda, word, smoke, light.
Timeline wind() {
  return {"AnimationWind", 100, 28, {390, 234}, {
      {{"windPin_1", "wind", 1, 7},   304, {hidden(6), hold(0, 2), run(1, 6)}},
      {{"windPin_1", "wind", 8, 19},  303, {hold(0, 7), hold(1, 2), run(2, 6), hold(7, 5), run(8, 11)}},
      {{"windPin_2", "wind", 20, 23}, 302, {hidden(23), run(0, 3)}},
      {{"windPin_2", "wind", 24, 27}, 301, {hidden(24), run(0, 2)}},
      {kLight,                        300, {hidden(23), cycle(0, 1)}, kAlignCenter}}};
}

// Layers: pandas, cloud, word, coins.
Timeline rain() {
  return {"AnimationRain", 200, 19, {300, 265}, {
      {{"rainPin", "rain", 1, 5},   301, {run(0, 1, 2), hold(2, 1), hold(4, 1), cycle(3, 4)}, kAlignBottom},
      {{"rainPin", "rain", 6, 10},  302, {hold(0, 5), cycle(1, 4)}, kAlignCenter},
      {{"rainPin", "rain", 11, 14}, 303, {hidden(5), run(0, 1, 2), run(2, 3), hold(2, 1), stay(3)}, kAlignTop},
      {{"rainPin", "rain", 15, 18}, 304, {hidden(9), run(0, 2), stay(3)}, kAlignBottom, {0, -20}}}};
}

// Layers: panda, panda with a hair bow, word, light.
Timeline daJiao() {
  return {"AnimationDaJiao", 100, 39, {300, 265}, {
      {{"daJiaoPin", "dajiao", 5, 11},  304, {hold(0, 21), run(1, 2, 2), cycle(3, 6, 2)}, kAlignRight},
      {{"daJiaoPin", "dajiao", 12, 17}, 304, {hold(0, 5), hold(1, 3), cycle(2, 5, 2)}, kAlignLeft},
      {{"daJiaoPin", "dajiao", 1, 4},   303, {hidden(8), run(0, 3, 2), run(2, 3, 3), hold(2, 2), stay(3)},
       kAlignTop, {0, -50}},
      {kLight,                          300, {hidden(9), hold(0, 1), cycle(0, 1)}, kAlignTop, {0, -85}, kWideLight}}};
}

// Layers: panda that becomes a pig, panda with a hair bow, smoke, word, light.
Timeline huaZhu() {
  return {"AnimationHuaZhu", 100, 39, {300, 265}, {
      {{"huaZhuPin", "huazhu", 5, 14},  304, {hold(0, 9), run(1, 3, 2), hold(4, 5), run(5, 9, 2), cycle(6, 9)},
       kAlignRight},
      {{"huaZhuPin", "huazhu", 15, 20}, 304, {hidden(11), hold(0, 1), hold(1, 16), hold(2, 2), run(3, 4), stay(5)},
       kAlignLeft},
      {{"huaZhuPin", "huazhu", 21, 24}, 305, {hidden(9), hold(0, 2), hold(1, 3), run(2, 3, 5)}, kAlignLeft},
      {{"huaZhuPin", "huazhu", 1, 4},   303, {hidden(6), hold(0, 1), run(1, 3, 3), hold(2, 3), stay(3)},
       kAlignTop, {0, -50}},
      {kLight,                          300, {hidden(8), cycle(0, 1)}, kAlignTop, {0, -85}, kWideLight}}};
}

// Layers: cannon, light, word.
Timeline fangPao() {
  return {"AnimationFangPao", 200, 14, {235, 300}, {
      {{"fangPaoPin", "fangpao", 1, 11}, 302, {run(0, 10)}},
      {kLight,                           300, {hidden(8), cycle(0, 1)}},
      {{"fangPaoPin", "fangpao", 12},    301, {hidden(8), stay(0)}, kAlignTopLeft, {60, 80}, Point{133, 77}}}};
}

// Layers: panda, word, light.
Timeline ziMo() {
  return {"AnimationZiMo", 100, 28, {300, 500}, {
      {{"ziMoPin", "zimo", 1, 8},  303, {run(0, 7), run(1, 7), cycle(0, 7)}, kAlignCenter, {0, -80}},
      {{"ziMoPin", "zimo", 9, 12}, 302, {hidden(14), hold(0, 1), run(1, 2, 2), stay(3)}, kAlignTop},
      {kLight,                     301, {hidden(14), cycle(0, 1)}, kAlignTop, {}, Point{220, 147}}}};
}

// Layers: word, lightning.
Timeline bankrupt() {
  return {"AnimationBankrupt", 50, 41, {300, 500}, {
      {{"bankruptPin", "bankrupt", 1, 10},  300, {hold(0, 8), Run{0, 1, 2, 4}, run(2, 9, 2)}, kAlignCenter, {0, -50}},
      {{"bankruptPin", "bankrupt", 11, 12}, 301, {hidden(10), Run{0, 1, 2, 3}, hold(0, 2)}, kAlignTop}}};
}
// clang-format on
}  // namespace

const std::map<SpriteConfig::Type, Timeline>& eventTimelines() {
  using namespace SpriteConfig;
  static const std::map<Type, Timeline> timelines{{TYPE_PENG, peng()},        {TYPE_GUAFENG, wind()},
                                                  {TYPE_XIAYU, rain()},       {TYPE_CHADAJIAO, daJiao()},
                                                  {TYPE_CHAHUAZHU, huaZhu()}, {TYPE_FANGPAO, fangPao()},
                                                  {TYPE_ZIMO, ziMo()},        {TYPE_BANKRUPT, bankrupt()}};
  return timelines;
}
