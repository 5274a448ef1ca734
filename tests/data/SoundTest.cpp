#include <gtest/gtest.h>

#include "data/GameData.h"
#include "data/Sounds.h"
#include "support/TestEngine.h"

TEST(Sounds, speakAsThePlayerHasChosen) {
  TestEngine play(1280, 800, "desktop", TEST_FILES "/../../assets");
  GameData data;
  const auto voice = [] { return GameEffect::getInstance().getPath("w41").value_or("none"); };
  initDownloadAudio();
  EXPECT_EQ(voice(), "effect/sc_woman39_0.ogg");
  data.cache.setDictKey_IntValue(kMap, kLanguage, kMandarin, false);
  initDownloadAudio();
  EXPECT_EQ(voice(), "effect/woman39_0.ogg");
  switchLanguageAudio(kSichuanese);
  EXPECT_EQ(voice(), "effect/sc_woman39_0.ogg");
  EXPECT_EQ(GameMusic::getInstance().getPath("bgm"), "music/Audio_Game_Back.ogg");

  data.cache.setDictKey_DoubleValue(kMap, kMusic, 0.2, false);
  data.cache.setDictKey_DoubleValue(kMap, kVoice, 0.8, false);
  loadSoundCallback(json::decode_node(R"({"status":1})"));
  EXPECT_EQ(GameMusic::getInstance().getVolume(), 0.2);
  EXPECT_EQ(GameEffect::getInstance().getVolume(), 0.8);
}
