#include "Sound.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Filter.h"

namespace {

constexpr float kAudible = 0.004f;
constexpr float kStraight = 0.5f, kHighestPeak = 0.8f;

float peak(const Sound& sound) {
  float highest = 0;
  for (float sample : sound) highest = std::max(highest, std::abs(sample));
  return highest;
}

float bent(float sample) {
  constexpr float kRoom = kHighestPeak - kStraight;
  const float over = std::abs(sample) - kStraight;
  return over <= 0 ? sample : std::copysign(kStraight + kRoom * std::tanh(over / kRoom), sample);
}

}  // namespace

void mix(Sound& into, const Sound& sound, double atSecond, double gain) {
  const size_t start = samplesIn(atSecond);
  into.resize(std::max(into.size(), start + sound.size()));
  for (size_t i = 0; i < sound.size(); ++i) into[start + i] += static_cast<float>(gain * sound[i]);
}

void fadeIn(Sound& sound, double seconds) {
  const int length = std::min<int>(samplesIn(seconds), sound.size());
  for (int i = 0; i < length; ++i) sound[i] *= static_cast<float>(i) / length;
}

void fadeOut(Sound& sound, double seconds) {
  std::reverse(sound.begin(), sound.end());
  fadeIn(sound, seconds);
  std::reverse(sound.begin(), sound.end());
}

void trimSilence(Sound& sound) {
  const float threshold = kAudible * peak(sound);
  const auto audible = [threshold](float sample) { return std::abs(sample) > threshold; };
  sound.erase(std::find_if(sound.rbegin(), sound.rend(), audible).base(), sound.end());
  sound.erase(sound.begin(), std::find_if(sound.begin(), sound.end(), audible));
}

double loudness(const Sound& sound) {
  Filter bass = Filter::highPass(150);
  const int window = samplesIn(0.1);
  double energy = 0, loudest = 0;
  std::vector<double> squares(sound.size());
  for (size_t i = 0; i < sound.size(); ++i) {
    const double sample = bass(sound[i]);
    squares[i] = sample * sample;
    energy += squares[i];
    if (i >= static_cast<size_t>(window)) energy -= squares[i - window];
    loudest = std::max(loudest, energy);
  }
  return 10 * std::log10(loudest / window + 1e-12);
}

void setLoudness(Sound& sound, double decibels) {
  if (peak(sound) == 0) throw std::runtime_error("a sound is silent");
  const auto gain = static_cast<float>(std::pow(10, (decibels - loudness(sound)) / 20));
  for (float& sample : sound) sample = bent(gain * sample);
}
