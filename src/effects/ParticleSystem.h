#pragma once

#include "effects/ParticleNode.h"

// Advances all particles by one tick in each frame. Does nothing without emitters.
class ParticleSystem : public Single<ParticleSystem> {
 public:
  // Makes an emitter, which the caller adds to a parent and may close at any time.
  Own<ParticleNode> create(Emission emission);

  void stopAll() { m_isStoped = true; }  // no emitter makes particles
  void startAll() { m_isStoped = false; }
  void pauseAll() { m_isPaused = true; }  // nothing moves
  void resumeAll() { m_isPaused = false; }
  // Ends every particle, and stops and pauses the system and each emitter.
  void escape();

 private:
  void update();

  std::vector<Ref<ParticleNode>> m_pars;
  bool m_isStoped = false, m_isPaused = false;
  bool m_oddTick = false;  // particles are made on every other tick
  TimerAnim m_anim;
};
