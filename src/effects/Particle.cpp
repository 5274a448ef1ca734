#include "effects/Particle.h"

#include <algorithm>
#include <array>

#include "core/System.h"
#include "effects/Random.h"

using Random::real, Random::sign, Random::whole;

namespace {
void giveLife(Particle& p, double live, double fade) {
  p.live = live, p.fade = fade;
  p.frame = int(std::ceil(live / fade));
}

void fly(Particle& p) {
  p.at = {p.at.x + p.speed.x, p.at.y + p.speed.y};
  p.speed = {p.speed.x + p.acceleration.x, p.speed.y + p.acceleration.y};
  if (p.rotation) *p.rotation += p.spin;
}

// Fades the particle from some point of its life on: 1.2 means after a fifth, 1.5 after half.
void fadeOut(Particle& p, double from) {
  p.colour.a = float(std::min(1., from - double(p.tick) / p.frame));
}

// Pulls a particle back when it moves sideways faster than `fastest`.
void sway(Particle& p, double fastest, double pull) {
  if (std::abs(p.speed.x) > fastest) p.acceleration.x = std::copysign(pull, -p.speed.x);
}

// ---- Money

void initMoney(Particle& p, int, const ParticleParams& params) {
  giveLife(p, params.liveTime.value_or(8), real() / 100 + 0.05);
  p.at = {double(whole(params.w)), -double(whole(1.5 * params.h))};
  p.speed.y = whole(17) + 21;
  p.acceleration.y = 0.1;
  p.scale = (whole(70) + 30) / 100.;
  p.rotation = whole(3);
  p.spin = params.rotation * sign();
  p.picture = whole(7);
}

void moveMoney(Particle& p) {
  const double floor = System::getScreenScaleHeight();
  fly(p);
  if (p.dropping && p.at.y >= floor) {
    p.speed.y /= -2;
    p.acceleration.y = 0.8;
    p.dropping = false;
  }
  p.picture += 0.2;
  fadeOut(p, 1.2);
  if (!p.dropping && p.at.y >= floor + 30) p.active = false;
}

// ---- Bubbles and fireworks

void initBubble(Particle& p, int, const ParticleParams& params) {
  giveLife(p, params.liveTime.value_or(8), real() / 10 + 0.05);
  p.at = {double(whole(params.w)), params.h * 3 / 4 + whole(params.h / 4)};
  p.speed.y = -params.h / 2 / p.frame;
  p.scale = params.scale;
}

void moveBubble(Particle& p) {
  fly(p);
  fadeOut(p, 1.5);
}

void initFireWork(Particle& p, int, const ParticleParams& params) {
  giveLife(p, params.liveTime.value_or(4), real() / 10 + 0.05);
  p.at = params.origin;
  p.speed = {sign() * whole(params.w) / p.frame, sign() * whole(params.h) / p.frame};
  p.scale = 0;
  if (whole(9) == 9) p.colour = {1, 1, 0};
}

void moveFireWork(Particle& p) {
  moveBubble(p);
  p.scale = double(p.tick) / p.frame;
}

// ---- Flowers

// Divides the slots among the edges of the area: a quarter each for left, top, right and bottom.
void initFlower(Particle& p, int slot, const ParticleParams& params) {
  giveLife(p, params.liveTime.value_or(4), real() / 10 + 0.05);
  const double quarters = 4 * slot / params.maxNum;
  const int edge = std::min(3, int(quarters));
  const double x = (quarters - edge) * params.w, y = (quarters - edge) * params.h;
  p.at = std::array<Point, 4>{{{0, y}, {x, 0}, {params.w, y}, {x, params.h}}}[edge];
  p.scale = std::max(0.2, real());
  p.rotation = 0;
  p.spin = params.rotation;
}

// ---- Leaves and rain

void initLeaf(Particle& p, int, const ParticleParams& params) {
  giveLife(p, params.liveTime.value_or(8), real() / 100 + 0.05);
  p.at = {double(whole(params.w)), -double(whole(params.h))};
  p.speed = {real() * sign(), 4.5};
  p.acceleration = {real() * 0.2 * sign(), -real() * 0.05};
  p.scale = params.scale;
  p.rotation = whole(3);
  p.spin = params.rotation * sign();
}

void moveLeaf(Particle& p) {
  fly(p);
  sway(p, 5, 0.3);
  p.speed.y = std::max(p.speed.y, 2.2);
  fadeOut(p, 1.2);
}

void initRain(Particle& p, int, const ParticleParams& params) {
  static constexpr Tint kColours[] = {{1, 0.435f, 0.482f}, {1, 0.243f, 0}, {1, 0.702f, 0},
                                      {0.5f, 0.596f, 1},   {0.322f, 1, 0}, {1, 0.267f, 0.851f}};
  giveLife(p, params.liveTime.value_or(6), real() / 50 + 0.05);
  p.at = {double(whole(params.w)), whole(params.h / 3) - 30.};
  p.speed = {real() * 0.2 * sign(), 3.5};
  p.acceleration = {real() * 0.1 * sign(), -real() * 0.02};
  p.scale = params.scale;
  p.rotation = 0;
  p.spin = params.rotation * sign();
  p.colour = kColours[whole(std::size(kColours)) - 1];
}

void moveRain(Particle& p) {
  fly(p);
  sway(p, 2, 0.1);
  fadeOut(p, 1.2);
}

// ---- Radial lines

constexpr double kRayLife = 5;

// One group of three rays every 45 degrees. The middle ray of a group starts further out than the others.
void initRadialLine(Particle& p, int slot, const ParticleParams& params) {
  giveLife(p, kRayLife, 0.2);
  const double angle = 15 * slot % 360 + std::array{0, -5, 5}[slot % 3];
  const Matrix turned = Matrix::turn(angle);
  p.at = slot % 3 == 0 ? turned({18, 0}) : params.origin;
  p.speed = turned({params.r / p.frame, 0});
  p.rotation = angle;
  p.colour.a = 0;
}

// Brightens for two thirds of its life, then fades.
void moveRadialLine(Particle& p) {
  constexpr double kThird = kRayLife / 3;
  fly(p);
  p.colour.a = float(p.live >= kThird ? (kRayLife - p.live) / kThird / 2 : p.live / kThird);
}
}  // namespace

const ParticleKind ParticleMoney{initMoney, moveMoney};
const ParticleKind ParticleBubble{initBubble, moveBubble};
const ParticleKind ParticleFireWork{initFireWork, moveFireWork};
const ParticleKind ParticleFlower{initFlower, fly};
const ParticleKind ParticleLeaf{initLeaf, moveLeaf};
const ParticleKind ParticleRadialLine{initRadialLine, moveRadialLine};
const ParticleKind ParticleRain{initRain, moveRain};

Particle ParticleKind::spawn(int slot, const ParticleParams& params) const {
  Particle particle{.active = true};
  init(particle, slot, params);
  return particle;
}

void ParticleKind::update(Particle& particle) const {
  particle.tick = std::min(particle.tick + 1, particle.frame);
  move(particle);
  particle.live -= particle.fade;
  if (particle.live < 0) particle.active = false;
}
