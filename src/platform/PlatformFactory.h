#pragma once

#include "platform/BasePlatform.h"

// The platform of the running game. There always is one.
class PlatformFactory : public Single<PlatformFactory> {
 public:
  // The application may name any type; the main TV platform serves those that have none of their own.
  void initPlatform(int platformType);
  BasePlatform& curPlatform() { return *m_curPlatform; }

 private:
  Own<BasePlatform> m_curPlatform = make<TrunkPlatform>();
};
