#include "effects/AnimationDropCoins.h"

#include "core/Sound.h"
#include "core/System.h"
#include "data/GameEvents.h"
#include "effects/Random.h"
#include "engine/Log.h"
#include "ui/Levels.h"

namespace {
// The pictures of a coin that spins round once.
FrameList coinPictures() {
  FrameList coins;
  for (const auto [x, y] : {Point{69, 136}, {69, 69}, {136, 2}, {69, 2}, {2, 136}, {2, 69}, {2, 2}})
    coins.push_back(AtlasEntry{AnimationDropCoins::kSheet, x, y, 65, 65});
  return coins;
}
}  // namespace

AnimationDropCoins::AnimationDropCoins() {
  m_node->setLevel(Levels::kCoins);
  m_node->addToRoot();
}

void AnimationDropCoins::play(DrawingBase* nodeRef) {
  EventDispatcher::getInstance().dispatch(updateSceneEvent, UpdateUIParam{});
  AnimationDropCoins& self = getInstance();
  const ParticleParams params{.w = System::getScreenScaleWidth(),
                              .h = System::getScreenScaleHeight() * 2 / 3,
                              .rotation = 4,
                              .maxNum = 50 + 50 * Random::real()};
  Own<ParticleNode> burst =
      self.m_particles.create({coinPictures(), ParticleMoney, kParticleTypeBlast, params});
  burst->setName("coins");
  burst->closeWhenSpent();
  burst->resume();
  (nodeRef ? nodeRef : self.m_node.get())->addChild(std::move(burst));
  GameEffect::getInstance().play(kSound);
  FwLog("【socket通知所有界面更新金币】");
}
