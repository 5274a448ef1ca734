#include "platform/PlatformFactory.h"

#include "data/GameConstant.h"

void PlatformFactory::initPlatform(int platformType) {
  const bool isMobile = platformType == PlatformConfig::platformMobile;
  GameConstant::getInstance().platformType =
      isMobile ? PlatformConfig::platformMobile : PlatformConfig::platformTrunk;
  m_curPlatform = isMobile ? Own<BasePlatform>(make<MobilePlatform>()) : make<TrunkPlatform>();
}
