#include "effects/ParticleSystem.h"

Own<ParticleNode> ParticleSystem::create(Emission emission) {
  const int burst = emission.type == kParticleTypeBlast && !m_isStoped ? int(emission.params.maxNum) : 0;
  Own<ParticleNode> emitter = make<ParticleNode>(std::move(emission));
  emitter->generate(burst);
  m_pars.emplace_back(emitter);
  if (!m_anim) m_anim = callEachFrame(nullptr, [this](int) { update(); });
  return emitter;
}

void ParticleSystem::escape() {
  stopAll();
  pauseAll();
  for (const Ref<ParticleNode>& emitter : m_pars)
    if (emitter) emitter->escape();
}

void ParticleSystem::update() {
  if (!m_isPaused) {
    m_oddTick = !m_oddTick;
    int counted = 0;
    for (const Ref<ParticleNode>& emitter : m_pars)
      if (emitter) emitter->tick(counted, m_oddTick && !m_isStoped);
  }
  std::erase_if(m_pars, [](const Ref<ParticleNode>& emitter) { return !emitter; });
  if (m_pars.empty()) m_anim.reset();
}
