#pragma once

#include <optional>

#include "engine/Geometry.h"

// Lengths are in layout units, angles in degrees, and times in ticks. Each frame is one tick.
struct Particle {
  bool active = false;
  Point at, speed, acceleration;
  double scale = 1;
  std::optional<double> rotation;  // if set, `at` is the picture's middle, else its top left corner
  double spin = 0;
  double picture = 0;  // its whole part is an index of the emitter's pictures, modulo their number
  Tint colour;
  double live = 0, fade = 0;  // life left, and how much of it a tick takes
  int frame = 0, tick = 0;    // ticks of the whole life, and ticks lived
  bool dropping = true;       // false for a coin that has bounced
};

// An emitter's settings for its particles. Each kind reads what it needs.
struct ParticleParams {
  double w = 0, h = 0;  // size of the emitter's area
  Point origin;         // start of fireworks and radial lines
  double r = 0;         // how far radial lines travel
  double rotation = 0;  // degrees in a tick
  double scale = 1;
  std::optional<double> liveTime;  // if empty, the kind's default
  double maxNum = 40;              // number of particles
};

struct ParticleKind {
  void (*init)(Particle& particle, int slot, const ParticleParams& params);
  void (*move)(Particle& particle);

  Particle spawn(int slot, const ParticleParams& params) const;

  void update(Particle& particle) const;  // one tick of an active particle
};

extern const ParticleKind ParticleMoney;       // coins fall from above and bounce at the screen's lower edge
extern const ParticleKind ParticleBubble;      // rise from the lowest quarter
extern const ParticleKind ParticleFireWork;    // fly from the origin and grow
extern const ParticleKind ParticleFlower;      // spin on the area's border
extern const ParticleKind ParticleLeaf;        // fall and sway
extern const ParticleKind ParticleRadialLine;  // 24 rays make a circle
extern const ParticleKind ParticleRain;        // coloured drops
