#pragma once

#include <optional>

#include "engine/Geometry.h"

// Lengths are layout units, angles degrees, and times ticks: one for each frame.
struct Particle {
  bool active = false;
  Point at, speed, gain;  // the gain is added to the speed
  double scale = 1;
  std::optional<double> rotation;  // with one it is centred on its point; without, its corner is there
  double spin = 0;
  double picture = 0;  // the whole part chooses among the emitter's pictures, round and round
  Tint colour;
  double live = 0, fade = 0;  // life left, and lost in a tick
  int frame = 0, tick = 0;    // ticks of the whole life, and lived
  bool dropping = true;       // a coin before its bounce
};

// What an emitter tells its particles. Each kind reads what it needs.
struct ParticleParams {
  double w = 0, h = 0;  // the area
  Point origin;         // of fireworks and radial lines
  double r = 0;         // how far radial lines travel
  double rotation = 0;  // in a tick
  double scale = 1;
  std::optional<double> liveTime;  // else the kind's own
  double maxNum = 40;              // of particles
};

struct ParticleKind {
  void (*init)(Particle& particle, int slot, const ParticleParams& params);
  void (*move)(Particle& particle);

  Particle born(int slot, const ParticleParams& params) const;

  void update(Particle& particle) const;  // one tick of an active one
};

extern const ParticleKind ParticleMoney;       // coins fall from above and bounce at the screen's lower edge
extern const ParticleKind ParticleBubble;      // rise from the lowest quarter
extern const ParticleKind ParticleFireWork;    // fly from the origin and grow
extern const ParticleKind ParticleFlower;      // spin along the area's border
extern const ParticleKind ParticleLeaf;        // fall and sway
extern const ParticleKind ParticleRadialLine;  // rays; 24 make the circle
extern const ParticleKind ParticleRain;        // coloured drops
