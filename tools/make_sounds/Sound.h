#pragma once
#include <vector>

// The samples of a mono sound, from -1 to 1, with kRate samples per second.
using Sound = std::vector<float>;
using Channels = std::vector<Sound>;  // one, or left and right
inline constexpr int kRate = 44100;

inline int samplesIn(double seconds) {
  return static_cast<int>(seconds * kRate + 0.5);
}

// Adds `sound` to `into`, which grows where it is too short.
void mix(Sound& into, const Sound& sound, double atSecond = 0, double gain = 1);

void fadeIn(Sound& sound, double seconds);
void fadeOut(Sound& sound, double seconds);
void trimSilence(Sound& sound);

// Returns how loud the loudest tenth of a second is, in decibels: 0 is the maximum, quieter is negative.
// Ignores the deep bass, which televisions do not play.
double loudness(const Sound& sound);
// Sets how loud the sound is, and flattens high peaks to leave room for other sounds.
void setLoudness(Sound& sound, double decibels);
