#include "Instruments.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Filter.h"

namespace {

constexpr double kTurn = 2 * std::numbers::pi;

// A wave runs round a loop as long as the string's period and gets a little softer with every turn.
Sound singleString(double frequency, double seconds, double softness) {
  const double blur = 0.15 + 0.35 * softness;  // also the delay, in samples, that it causes
  const double period = kRate / frequency;
  const int length = static_cast<int>(period - blur - 0.2);
  const double rest = period - blur - length;
  const double tuning = (1 - rest) / (1 + rest);
  const double ringing = std::clamp(1300 / frequency, 1.2, 6.0);
  const double loss = std::pow(10, -3 * period / (kRate * ringing));

  // A finger plucks the string at a seventh of its length. This starts two waves, one of them upside down.
  // Two periods are filtered and the first is dropped, since the filter has to settle.
  Sound wave(2 * length);
  wave[0] = wave[length] = 1;
  wave[length / 7] = wave[length + length / 7] = -1;
  apply(Filter::lowPass(std::min(frequency * (6 - 4 * softness), 5000.0), 0.6), wave);
  wave.erase(wave.begin(), wave.begin() + length);
  const double strength = 0.25 * std::pow(frequency / 300, 0.35);  // short strings are plucked harder
  double energy = 0;
  for (float sample : wave) energy += sample * sample;
  for (float& sample : wave) sample *= static_cast<float>(std::sqrt(length / energy) * strength);

  Sound result(samplesIn(seconds));
  double before = 0, blurredBefore = 0, tunedBefore = 0;
  int at = 0;
  for (float& sample : result) {
    float& turning = wave[at];
    sample = turning;
    const double blurred = loss * ((1 - blur) * turning + blur * before);
    before = turning;
    tunedBefore = tuning * (blurred - tunedBefore) + blurredBefore;
    blurredBefore = blurred;
    turning = static_cast<float>(tunedBefore);
    if (++at == length) at = 0;
  }
  return result;
}

}  // namespace

double between(Random& chance, double low, double high) {
  return low + (high - low) * chance() / static_cast<double>(Random::max());
}

Sound pluck(double frequency, double seconds, double softness) {
  Sound result = singleString(frequency * 1.0006, seconds, softness);
  mix(result, singleString(frequency * 0.9994, seconds, softness), 0.004, 0.6);
  apply(Filter::peak(240, 4, 0.8), result);
  apply(Filter::peak(2600, -3, 0.7), result);
  fadeIn(result, 0.002);
  fadeOut(result, std::min(0.3, seconds / 3));
  return result;
}

Sound press(const Sound& string) {
  Sound result;
  double at = 0;
  while (at + 1 < string.size()) {
    const size_t before = static_cast<size_t>(at);
    const double share = at - before, second = at / kRate;
    result.push_back(static_cast<float>((1 - share) * string[before] + share * string[before + 1]));
    const double slide = -0.1 * std::exp(-second / 0.035);
    const double sway = 0.007 * std::clamp(2 * second - 0.5, 0.0, 1.0) * std::sin(kTurn * 5.1 * second);
    at += 1 + slide + sway;
  }
  return result;
}

Sound blow(double frequency, double seconds) {
  Sound tone(samplesIn(seconds));
  double phase = 0;
  for (size_t i = 0; i < tone.size(); ++i) {
    const double at = static_cast<double>(i) / kRate;
    const double vibrato = 0.006 * std::clamp(at - 0.35, 0.0, 0.7) * std::sin(kTurn * 4.8 * at);
    phase += kTurn * frequency * (1 + vibrato) / kRate;
    tone[i] = static_cast<float>(std::sin(phase) + 0.28 * std::sin(2 * phase) + 0.16 * std::sin(3 * phase) +
                                 0.04 * std::sin(4 * phase));
  }
  const Sound breath = rush(seconds, 2, [=](double) { return frequency * 2; }, [](double) { return 1; });
  mix(tone, breath, 0, 0.12);
  fadeIn(tone, 0.09);
  fadeOut(tone, std::min(0.25, seconds / 2));
  return tone;
}

Sound strike(std::initializer_list<Ring> rings, double pitch) {
  Sound result;
  for (const Ring& ring : rings) {
    Sound tone(samplesIn(ring.seconds));
    for (size_t i = 0; i < tone.size(); ++i) {
      const double at = static_cast<double>(i) / kRate;
      tone[i] = static_cast<float>(std::sin(kTurn * ring.frequency * pitch * at) *
                                   std::pow(10, -3 * at / ring.seconds));
    }
    mix(result, tone, 0, ring.gain);
  }
  fadeIn(result, 0.0004);
  return result;
}

Sound bell(double frequency) {
  return strike({{1, 1, 1.3}, {2.01, 0.35, 0.8}, {3.02, 0.16, 0.4}, {5.4, 0.06, 0.15}}, frequency);
}

Sound tile(double pitch) {
  return strike(
      {{210, 0.5, 0.09}, {1180, 0.5, 0.05}, {2350, 1, 0.045}, {3720, 0.6, 0.03}, {5900, 0.3, 0.015}}, pitch);
}

Sound wood(double frequency) {
  return strike({{1, 1, 0.06}, {2.6, 0.35, 0.03}, {4.3, 0.1, 0.012}}, frequency);
}

Sound drum() {
  return strike({{92, 1, 0.5}, {147, 0.5, 0.3}, {233, 0.3, 0.16}, {410, 0.12, 0.06}});
}

Sound rush(double seconds, double width, const std::function<double(double)>& frequency,
           const std::function<double(double)>& strength) {
  constexpr int kStep = 64;
  Random chance(7);
  Sound result(samplesIn(seconds));
  // A state-variable filter can change its pitch while it sounds.
  double low = 0, band = 0, soft = 0, pitch = 0, gain = 0;
  for (size_t i = 0; i < result.size(); ++i) {
    if (i % kStep == 0) {
      const double at = static_cast<double>(i) / result.size();
      pitch = 2 * std::sin(std::numbers::pi * frequency(at) / kRate);
      gain = strength(at);
    }
    low += pitch * band;
    band += pitch * (between(chance, -1, 1) - low - band / width);
    soft += pitch * (band / width - soft);
    result[i] = static_cast<float>(gain * soft);
  }
  return result;
}
