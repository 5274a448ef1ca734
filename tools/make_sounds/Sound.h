#pragma once
#include <vector>

// A sound is mono, from -1 to 1, at one rate throughout.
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

// How loud the loudest tenth of a second is, in decibels below full scale, heard as a television
// plays it: without the deep bass.
double loudness(const Sound& sound);
// Sets how loud the sound is, and flattens high peaks to leave room for other sounds.
void setLoudness(Sound& sound, double decibels);
