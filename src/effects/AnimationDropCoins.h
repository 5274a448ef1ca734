#pragma once

#include "core/DrawingBase.h"

// Coins fall over the whole screen when some were gained. The `Game` has one, which owns the bursts; each
// goes with its last coin.
class AnimationDropCoins : public Single<AnimationDropCoins> {
 public:
  AnimationDropCoins();

  // Also plays the coins' sound and has every coin label drawn again. With a node the burst is its child.
  static void play(DrawingBase* nodeRef = nullptr);

 private:
  Own<Node> m_node = make<Node>();
};
