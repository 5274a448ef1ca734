#include "effects/ParticleNode.h"

#include <algorithm>

namespace {
AtlasEntry entryOf(const PictureSource& source) {
  if (const auto* entry = std::get_if<AtlasEntry>(&source)) return *entry;
  const ResImage whole(source);
  return {whole.fileName(), 0, 0, whole.getWidth(), whole.getHeight()};
}
}  // namespace

ParticleNode::ParticleNode(Emission emission)
    : CustomMeshNode({}, {}, filesOf(emission.pictures).at(0)), m_emission(std::move(emission)) {
  for (const PictureSource& picture : m_emission.pictures) m_pictures.push_back(entryOf(picture));
  m_isPaused = m_emission.type == kParticleTypeBlast;
}

void ParticleNode::tick(int& counted, bool emits) {
  if (m_isPaused) return;
  for (Particle& particle : m_particles) {
    if (!particle.active) continue;
    ++counted;
    m_emission.kind.update(particle);
  }
  writeQuads();
  if (emits && !m_isStoped) {
    if (m_emission.type == kParticleTypeBlast) {
      generate(int(m_emission.params.maxNum));
      stop();
    } else if (counted < m_emission.params.maxNum) {
      generate(2);
    }
  }
  if (m_closesWhenSpent && m_isStoped && std::ranges::none_of(m_particles, &Particle::active)) close();
}

// The slots of dead particles are used first.
void ParticleNode::generate(int count) {
  for (size_t slot = 0; count > 0; ++slot) {
    if (slot == m_particles.size()) m_particles.emplace_back();
    if (m_particles[slot].active) continue;
    m_particles[slot] = m_emission.kind.spawn(int(slot), m_emission.params);
    --count;
  }
}

void ParticleNode::escape() {
  stop();
  pause();
  for (Particle& particle : m_particles) particle.active = false;
  writeQuads();
}

void ParticleNode::writeQuads() {
  m_vertices.clear();
  m_indices.clear();
  for (const Particle& particle : m_particles)
    if (particle.active) writeQuad(particle);
}

void ParticleNode::writeQuad(const Particle& particle) {
  const AtlasEntry& picture = m_pictures[size_t(particle.picture) % m_pictures.size()];
  Matrix place = Matrix::move(particle.at.x, particle.at.y) * Matrix::scale(particle.scale, particle.scale);
  if (particle.rotation)
    place = place * Matrix::turn(*particle.rotation) * Matrix::move(-picture.width / 2, -picture.height / 2);

  const int first = int(m_vertices.size());
  for (const int corner : {0, 1, 2, 0, 2, 3}) m_indices.push_back(first + corner);
  const Rect stored = picture.areaInSheet();
  for (const Point corner : {Point{0, 0}, {stored.w, 0}, {stored.w, stored.h}, {0, stored.h}})
    m_vertices.push_back({place({picture.left + corner.x, picture.top + corner.y}),
                          {stored.x + corner.x, stored.y + corner.y},
                          m_emission.color ? particle.colour : Tint{}});
}
