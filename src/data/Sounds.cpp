#include "data/Sounds.h"

#include <ctime>

#include "core/Sound.h"
#include "data/DataFile.h"
#include "data/GameConfig.h"
#include "data/GameConstant.h"
#include "data/MahjongCacheData.h"
#include "engine/Log.h"

namespace {
// Builds a set of sounds from the parts that the file lists for it. Sets can share parts.
GameSound::FileMap soundTable(const JsonNode& file, const std::string& name) {
  GameSound::FileMap table;
  file["tables"][name].each([&](const std::string&, const JsonNode& part) {
    file[part.text().value_or("")].each(
        [&](const std::string& key, const JsonNode& sound) { table[key] = sound.text().value_or(""); });
  });
  return table;
}

std::string downloadedEffects(int language) {
  return language == kMandarin ? "MandarinDownloadEffectConfig" : "DownloadEffectConfig";
}

void useTables(const std::string& effects) {
  const JsonNode file = dataFile("sounds");
  GameMusic::getInstance().setSoundFileMap(soundTable(file, "MusicConfig"));
  GameMusic::getInstance().setPathPrefixAndExtName("music/", ".ogg");
  GameEffect::getInstance().setSoundFileMap(soundTable(file, effects));
  GameEffect::getInstance().setPathPrefixAndExtName("effect/", ".ogg");
}
}  // namespace

void initAudio(const std::string& resVer) {
  if (resVer == "1.2.1") return;
  FwLog("【开始音频初始化】");
  useTables("EffectConfig");
  GameEffect::getInstance().preloadAll();
  FwLog("【音频初始化结束】");
}

void initDownloadAudio() {
  DebugLog("开始预加载" + std::to_string(double(std::clock()) / CLOCKS_PER_SEC));
  useTables(downloadedEffects(
      int(MahjongCacheData::getInstance().getDictKey_IntValue(kMap, kLanguage, kSichuanese))));
}

void switchLanguageAudio(int language) {
  GameEffect::getInstance().unloadAll();
  GameEffect::getInstance().setSoundFileMap(soundTable(dataFile("sounds"), downloadedEffects(language)));
}

void useSavedVolumes() {
  MahjongCacheData& cache = MahjongCacheData::getInstance();
  if (cache.getDictKey_DoubleValue(kMap, kVoice, -1) == -1) {
    cache.setDictKey_DoubleValue(kMap, kMusic, kUsualVolume, false);
    cache.setDictKey_DoubleValue(kMap, kVoice, kUsualVolume, true);
  }
  GameMusic::getInstance().setVolume(cache.getDictKey_DoubleValue(kMap, kMusic, kUsualVolume));
  GameEffect::getInstance().setVolume(cache.getDictKey_DoubleValue(kMap, kVoice, kUsualVolume));
}

void loadSoundCallback(const JsonNode& result) {
  FwLog("声音加载完毕，开始设置音量大小。");
  shared().soundLoaded = true;
  if (GetIntFromJsonTable(result, "status") == 1) useSavedVolumes();
}

std::string voiceOf(const std::string& key, int sex) {
  return (sex == kSexMan ? "m" : "w") + key;
}

void playVoice(const std::string& key, int sex) {
  GameEffect::getInstance().playVoice(voiceOf(key, sex));
}

std::string SpriteAudioConfig(int kind) {
  switch (kind) {
    case 1:
      return "AUDIO_PENG";
    case 2:
      return "AUDIO_GF";
    case 3:
      return "AUDIO_RAIN";
    case 6:
      return "AUDIO_FP";
    case 7:
      return "AUDIO_ZIMO";
  }
  return "";
}
