#include "Effects.h"

#include <cmath>
#include <map>
#include <numbers>
#include <stdexcept>

#include "Instruments.h"
#include "Room.h"
#include "Score.h"

namespace {

Sound plucked(std::string_view score, double beatSeconds, double softness) {
  Sound tune;
  for (const Note& note : readScore(score))
    mix(tune, pluck(note.frequency, 0.5 + 1.5 * note.beats * beatSeconds, softness), note.beat * beatSeconds);
  return tune;
}

Sound rung(std::string_view score, double beatSeconds) {
  Sound tune;
  for (const Note& note : readScore(score)) mix(tune, bell(note.frequency), note.beat * beatSeconds);
  return tune;
}

Sound with(Sound sound, const Sound& other, double atSecond, double gain) {
  mix(sound, other, atSecond, gain);
  return sound;
}

Sound coin(double pitch) {
  return strike({{2900, 1, 0.22}, {4310, 0.7, 0.3}, {6240, 0.4, 0.16}, {8900, 0.2, 0.08}}, pitch);
}

Sound deal() {
  Random chance(4);
  Sound tiles;
  for (int i = 0; i < 4; ++i)
    mix(tiles, tile(between(chance, 0.85, 1.1)), i * 0.052 + between(chance, 0, 0.012),
        between(chance, 0.6, 1));
  return tiles;
}

// Two dice in a wooden bowl: their knocks come quicker and weaker.
Sound dice() {
  Random chance(11);
  Sound rolling;
  for (int die = 0; die < 2; ++die) {
    double at = die * 0.05;
    for (double pause = 0.17; pause > 0.02; pause *= between(chance, 0.78, 0.9)) {
      mix(rolling, tile(between(chance, 1.25, 1.5)), at, pause * 4);
      mix(rolling, wood(between(chance, 480, 560)), at, pause * 3);
      at += pause;
    }
  }
  return rolling;
}

Sound fallingCoins() {
  Random chance(23);
  Sound coins;
  for (int i = 0; i < 22; ++i) {
    const double at = i / 22.0;
    mix(coins, coin(between(chance, 0.8, 1.15)), 1.2 * at + between(chance, 0, 0.05),
        (1 - 0.6 * at) * between(chance, 0.4, 1));
  }
  return coins;
}

Sound wind() {
  const auto gust = [](double at) { return std::pow(std::sin(std::numbers::pi * std::pow(at, 0.7)), 2); };
  return rush(1.3, 3, [=](double at) { return 350 + 900 * gust(at); }, gust);
}

Sound rain() {
  Random chance(31);
  const auto shower = [](double at) { return std::min(at * 6, 1.0) * std::pow(1 - at, 1.2); };
  Sound drops = rush(1.6, 0.6, [](double) { return 3200; }, shower);
  for (int i = 0; i < 90; ++i) {
    const double at = between(chance, 0, 1);
    mix(drops, strike({{1, 1, 0.05}, {1.7, 0.3, 0.02}}, between(chance, 900, 3200)), 1.5 * at,
        shower(at) * between(chance, 0.1, 0.7));
  }
  return drops;
}

// A finger drawn over all strings.
Sound sweep() {
  return plucked("5,__ 6,__ 1__ 2__ 3__ 5__ 6__ 1'__ 2'__ 3'__ 5'", 0.16, 0.3);
}

Sound clack() {
  return with(tile(0.95), tile(1.1), 0.028, 0.35);
}

Sound claim() {
  return with(with(tile(0.8), tile(0.95), 0.055, 1), drum(), 0.055, 0.8);
}

Sound selfDrawn() {
  return with(sweep(), bell(frequencyOf("1''")), 0.4, 0.3);
}

Sound discardWon() {
  return with(plucked("1_ 5", 0.1, 0.1), drum(), 0, 1);
}

Sound fanfare() {
  constexpr double kBeat = 0.26;
  Sound tune = plucked("5_ 6_ 1'_ 2'_ 3' 5'_ 3'_ 5' -", kBeat, 0.2);
  mix(tune, plucked("1, 0 1 0 1 -", kBeat, 0.5), 0, 0.6);
  mix(tune, rung("0 0 3' 0 5' -", kBeat), 0, 0.6);
  return tune;
}

Sound bankrupt() {
  return with(plucked("6_ 5_ 3_ 2_ 6, -", 0.3, 0.7), coin(0.8), 0.75, 0.12);
}

Sound autoPlay() {
  const Sound switched = with(wood(600), wood(800), 0.07, 1);
  return with(rung("0_ 6__ 3'", 0.3), switched, 0, 0.8);
}

Sound warning() {
  const Sound knocks = with(wood(880), wood(880), 0.18, 1);
  return with(rung("6_ 6", 0.36), knocks, 0, 0.7);
}

struct Effect {
  double loudness;
  Sound (*make)();
};

const std::map<std::string, Effect> kEffects = {
    {"BUTTON_CLICK", {-32, [] { return wood(720); }}},
    {"AUDIO_CC", {-31, [] { return tile(1.2); }}},
    {"AUDIO_OC", {-24, clack}},
    {"AUDIO_DC", {-26, deal}},
    {"AUDIO_SZ", {-24, dice}},
    {"AUDIO_COMEIN", {-25, [] { return rung("5,_ 1", 0.26); }}},
    {"AUDIO_LEFT", {-27, [] { return rung("1_ 5,", 0.26); }}},
    {"AUDIO_ENTERROOM", {-24, [] { return plucked("1__ 5__ 1'", 0.3, 0.5); }}},
    {"AUDIO_READY", {-23, [] { return plucked("5__ 2'", 0.32, 0.3); }}},
    {"AUDIO_TG", {-25, autoPlay}},
    {"AUDIO_OPER", {-22, [] { return rung("2'_ 5'", 0.3); }}},
    {"AUDIO_TIPS", {-22, warning}},
    {"AUDIO_PENG", {-23, claim}},
    {"AUDIO_GF", {-22, wind}},
    {"AUDIO_RAIN", {-23, rain}},
    {"AUDIO_FP", {-21, discardWon}},
    {"AUDIO_ZIMO", {-21, selfDrawn}},
    {"AUDIO_WIN", {-20, fanfare}},
    {"AUDIO_LOST", {-23, [] { return plucked("3 2_ 1_ 6, -", 0.34, 0.7); }}},
    {"AUDIO_PC", {-23, bankrupt}},
    {"AudioGetGold", {-24, fallingCoins}},
};

}  // namespace

Sound makeEffect(const std::string& key) {
  const auto found = kEffects.find(key);
  if (found == kEffects.end()) throw std::runtime_error("no sound is known for the effect " + key);
  Sound sound = inRoom(found->second.make(), 0.5, 0.12);
  trimSilence(sound);
  fadeOut(sound, 0.02);
  setLoudness(sound, found->second.loudness);
  return sound;
}
