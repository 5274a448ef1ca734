#pragma once

#include "effects/ParticleSystem.h"

// Drops coins over the whole screen when the player has gained some. `Game` owns the only object.
class AnimationDropCoins : public Single<AnimationDropCoins> {
 public:
  static constexpr const char* kSheet = "drop_anim/coin_pin.png";
  static constexpr const char* kSound = "AudioGetGold";

  AnimationDropCoins();

  // Drops coins (into `nodeRef`, if given), plays their sound, and makes all screens update the balance.
  static void play(DrawingBase* nodeRef = nullptr);

 private:
  ParticleSystem m_particles;  // the game has no other particles
  Own<Node> m_node = make<Node>();
};
