#pragma once

#include "platform/BasePlatform.h"

// The platform of the running game. There always is one.
class PlatformFactory : public Single<PlatformFactory> {
 public:
  // Accepts any PlatformType; those without a class of their own get TrunkPlatform.
  void initPlatform(int platformType);
  BasePlatform& curPlatform() { return *m_curPlatform; }

 private:
  Own<BasePlatform> m_curPlatform = make<TrunkPlatform>();
};
