#include "effects/HeldSheets.h"

#include "core/Sound.h"
#include "data/GameConfig.h"
#include "data/Sounds.h"
#include "effects/AnimationDropCoins.h"
#include "effects/ChangeMoneyAnim.h"
#include "effects/DaFanXin.h"
#include "effects/Digits.h"
#include "effects/ResultPictures.h"
#include "effects/Schedules.h"
#include "effects/ShaiziAnimation.h"

namespace {
constexpr size_t kAtOnce = 3;  // pictures that are decoded side by side

// What a hand shows first comes first.
FrameList eventPictures() {
  std::vector<FrameList> lists{ShaiziAnimation::pictures(), Digits::pictures(), {ChangeMoneyAnim::kPlate}};
  for (const auto& [kind, schedule] : eventSchedules())
    for (const FrameAnimation::Layer& layer : schedule.layers) lists.push_back(framesIn({layer.frames}));
  lists.push_back(DaFanXin::pictures());
  lists.push_back({AnimationDropCoins::kSheet});
  return joined(lists);
}

std::vector<std::string> eventSounds() {
  std::vector<std::string> keys{AnimationDropCoins::kSound};
  for (const auto& [kind, schedule] : eventSchedules())
    if (const std::string key = SpriteAudioConfig(kind); !key.empty())
      keys.insert(keys.end(), {key, voiceOf(key, kSexMan), voiceOf(key, kSexWomen)});
  keys.push_back(ShaiziAnimation::kSound);
  return keys;
}
}  // namespace

HeldSheets::HeldSheets(std::vector<std::string> files, std::vector<std::string> sounds)
    : m_waiting(std::move(files)),
      m_sounds(std::move(sounds)),
      m_timer(callEachFrame(nullptr, [this](int) { decodeSome(); })) {}

void HeldSheets::decodeSome() {
  for (size_t i = std::min(kAtOnce, m_waiting.size()); i-- > 0;) {
    TexturePtr texture = TextureStore::getInstance().getSoon(m_waiting[i]);
    if (!texture) continue;
    m_held.push_back(std::move(texture));
    m_waiting.erase(m_waiting.begin() + i);
  }
  if (!m_sounds.empty()) {
    GameEffect::getInstance().preload(m_sounds.back());
    m_sounds.pop_back();
  }
  if (ready()) m_timer.reset();
}

EventSheets::EventSheets() : HeldSheets(filesOf(eventPictures()), eventSounds()) {}

ResultSheets::ResultSheets(const FrameList& window)
    : HeldSheets(filesOf(joined({ResultPictures::all(), window}))) {}
