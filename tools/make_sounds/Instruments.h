#pragma once
#include <functional>
#include <initializer_list>
#include <random>

#include "Sound.h"

using Random = std::mt19937;
double between(Random& chance, double low, double high);

// A zither string. `softness` goes from 0, a plectrum, to 1, the ball of a thumb.
Sound pluck(double frequency, double seconds, double softness);

// Adds the effect of a finger that presses the string: the note slides up to its pitch, then trembles.
Sound press(const Sound& string);

// A bamboo flute.
Sound blow(double frequency, double seconds);

// One of the tones that something solid makes when it is hit: wood, bone, metal or a drum's skin.
struct Ring {
  double frequency, gain;
  double seconds;  // until it is a thousand times weaker
};
Sound strike(std::initializer_list<Ring> rings, double pitch = 1);
Sound bell(double frequency);
Sound tile(double pitch);
Sound wood(double frequency);
Sound drum();

// Moving air or water: noise whose pitch and strength depend on the time, which runs from 0 to 1.
Sound rush(double seconds, double width, const std::function<double(double)>& frequency,
           const std::function<double(double)>& strength);
