#pragma once

#include "effects/ParticleSystem.h"

// Drops coins over the whole screen when the player has gained some. The `Game` has one object of this class,
// which shows the bursts; each burst ends with its last coin.
class AnimationDropCoins : public Single<AnimationDropCoins> {
 public:
  static constexpr const char* kSheet = "drop_anim/coin_pin.png";
  static constexpr const char* kSound = "AudioGetGold";

  AnimationDropCoins();

  // Also plays the sound and has every screen update its coins. The burst is a child of `nodeRef`, if given.
  static void play(DrawingBase* nodeRef = nullptr);

 private:
  ParticleSystem m_particles;  // the game has no other particles
  Own<Node> m_node = make<Node>();
};
