#pragma once

#include "effects/ParticleSystem.h"

// Coins fall over the whole screen when some were gained. The `Game` has one, which owns the bursts; each
// goes with its last coin.
class AnimationDropCoins : public Single<AnimationDropCoins> {
 public:
  static constexpr const char* kSheet = "drop_anim/coin_pin.png";
  static constexpr const char* kSound = "AudioGetGold";

  AnimationDropCoins();

  // Also plays the coins' sound and has every coin label drawn again. With a node the burst is its child.
  static void play(DrawingBase* nodeRef = nullptr);

 private:
  ParticleSystem m_particles;  // the game has no other particles
  Own<Node> m_node = make<Node>();
};
