#include "hub/RemoteKeys.h"

#include <algorithm>

#include "core/Constants.h"
#include "core/EventDispatcher.h"
#include "core/KeyCodes.h"
#include "core/System.h"
#include "data/GameConstant.h"
#include "data/MahjongCacheData.h"
#include "data/Sounds.h"
#include "focus/TVTransiver.h"
#include "hub/Services.h"

namespace {
constexpr double kVolumeStep = 0.05;
}

RemoteKeys::RemoteKeys() {
  EventDispatcher::getInstance().registerEvent(Event::KeyDown, this, &RemoteKeys::keyUpEvent);
}

RemoteKeys::~RemoteKeys() {
  if (m_saving) saveVolume();
}

void RemoteKeys::keyUpEvent(int code) {
  const auto key = keyOfCode(code, System::getPlatform() != kPlatformWin32);
  if (!key) return;
  TVTransiver& highlight = TVTransiver::getInstance();
  switch (*key) {
    case Key::Up:
      return highlight.moveUp();
    case Key::Down:
      return highlight.moveDown();
    case Key::Left:
      return highlight.moveLeft();
    case Key::Right:
      return highlight.moveRight();
    case Key::Ok:
      highlight.onKeyClick(true);
      return highlight.onKeyClick(false);
    case Key::VolumeUp:
      return adjustVoiceAndMusic(kVolumeStep);
    case Key::VolumeDown:
      return adjustVoiceAndMusic(-kVolumeStep);
    case Key::Menu:
      return Servers::getInstance().reconnect();
    case Key::Back:
      return;
  }
}

void RemoteKeys::adjustVoiceAndMusic(double step) {
  MahjongCacheData& cache = MahjongCacheData::getInstance();
  for (const char* volume : {kMusic, kVoice}) {
    const double changed = cache.getDictKey_DoubleValue(kMap, volume, kUsualVolume) + step;
    cache.setDictKey_DoubleValue(kMap, volume, std::clamp(changed, 0., 1.), false);
  }
  m_saving = callAfter(kSaveDelay, this, [this] { saveVolume(); });
  useSavedVolumes();
}

void RemoteKeys::saveVolume() {
  m_saving.reset();
  DictStore::getInstance().save(kMap);
}
