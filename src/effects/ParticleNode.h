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
  bool color = false;  // particles have their own colour and opacity
};

// One emitter: all its particles are one mesh. `ParticleSystem::create` makes it.
//
// kParticleTypeBlast: the particles are made with the emitter and move after `resume`. Each `start` makes
// `maxNum` more. kParticleTypeForever: from `start` to `stop`, particles are made and dead ones replaced.
class ParticleNode : public CustomMeshNode {
 public:
  explicit ParticleNode(Emission emission);

  void start() { m_isStoped = false; }
  void stop() { m_isStoped = true; }  // living particles go on
  void pause() { m_isPaused = true; }
  void resume() { m_isPaused = false; }
  // Lets the emitter close itself when it is stopped and all its particles are gone.
  void closeWhenSpent() { m_closesWhenSpent = true; }

  const std::vector<Particle>& particles() const { return m_particles; }  // dead ones keep their slots

 private:
  friend class ParticleSystem;
  // `counted`: living particles of this and earlier emitters. At `maxNum`, a "forever" emitter makes no more.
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
