#pragma once

#include "effects/CustomMeshNode.h"
#include "effects/Frames.h"
#include "effects/Particle.h"

enum ParticleType { kParticleTypeForever = 1, kParticleTypeBlast = 2 };

struct Emission {
  FrameList pictures;  // at least one; all of one size and in one file
  ParticleKind kind;
  ParticleType type;
  ParticleParams params;
  bool color = false;  // the particles' colours and opacities show
};

// One emitter: all its particles are one mesh. `ParticleSystem::create` makes it.
//
// A burst is made with its particles and waits for `resume`; each `start` gives one more burst. An emitter
// for ever waits for `start`, and then keeps its number up until `stop`.
class ParticleNode : public CustomMeshNode {
 public:
  explicit ParticleNode(Emission emission);

  void start() { m_isStoped = false; }
  void stop() { m_isStoped = true; }  // those that live go on
  void pause() { m_isPaused = true; }
  void resume() { m_isPaused = false; }
  // It closes itself once it is stopped and its last particle is gone.
  void closeWhenSpent() { m_closesWhenSpent = true; }

  const std::vector<Particle>& particles() const { return m_particles; }  // the dead ones keep their slots

 private:
  friend class ParticleSystem;
  // `counted` runs on from emitter to emitter: together they keep to the limit of each.
  void tick(int& counted, bool emits);
  void generate(int count);
  void escape();
  void writeQuads();
  void writeQuad(const Particle& particle);

  Emission m_emission;
  std::vector<AtlasEntry> m_pictures;
  std::vector<Particle> m_particles;
  bool m_isStoped = true, m_isPaused = false, m_closesWhenSpent = false;
};
