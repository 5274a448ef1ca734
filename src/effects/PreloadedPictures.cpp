#include "effects/PreloadedPictures.h"

#include <algorithm>

#include "core/Sound.h"
#include "data/GameConfig.h"
#include "data/Sounds.h"
#include "effects/AnimationDropCoins.h"
#include "effects/ChangeMoneyAnim.h"
#include "effects/DaFanXin.h"
#include "effects/Digits.h"
#include "effects/EventTimelines.h"
#include "effects/ResultPictures.h"
#include "effects/ShaiziAnimation.h"

namespace {
constexpr double kPreloadDelay = 100;  // milliseconds

// Roughly in the order in which a hand shows them.
FrameList eventPictures() {
  std::vector<FrameList> lists{ShaiziAnimation::pictures(), Digits::pictures(), {ChangeMoneyAnim::kPlate}};
  for (const auto& [kind, timeline] : eventTimelines())
    for (const FrameAnimation::Layer& layer : timeline.layers) lists.push_back(framesIn({layer.frames}));
  lists.push_back(DaFanXin::pictures());
  lists.push_back({AnimationDropCoins::kSheet});
  return joined(lists);
}

std::vector<std::string> eventSounds() {
  std::vector<std::string> keys{AnimationDropCoins::kSound};
  for (const auto& [kind, timeline] : eventTimelines())
    if (const std::string key = SpriteAudioConfig(kind); !key.empty())
      keys.insert(keys.end(), {key, voiceOf(key, kSexMan), voiceOf(key, kSexWomen)});
  keys.push_back(ShaiziAnimation::kSound);
  return keys;
}
}  // namespace

PreloadedPictures::PreloadedPictures(const std::vector<std::string>& files) {
  preload(files, {});
}

void PreloadedPictures::preload(const std::vector<std::string>& files,
                                const std::vector<std::string>& sounds) {
  m_held = TextureStore::getInstance().preload(files);
  for (const std::string& key : sounds) GameEffect::getInstance().preload(key);
}

bool PreloadedPictures::ready() const {
  return !m_delayedPreload && std::ranges::all_of(m_held, &Texture::isReady);
}

// Waits a little, so that the pictures that the table shows at once are loaded first.
EventSheets::EventSheets() : PreloadedPictures(std::vector<std::string>()) {
  m_delayedPreload = callAfter(kPreloadDelay, nullptr, [this] {
    m_delayedPreload.reset();
    preload(filesOf(eventPictures()), eventSounds());
  });
}

ResultSheets::ResultSheets(const FrameList& window)
    : PreloadedPictures(filesOf(joined({ResultPictures::all(), window}))) {}
