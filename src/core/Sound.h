#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

#include "engine/Object.h"

// Plays sounds by key: callers pass "BUTTON_CLICK", never a file name. A key without a file is silent.
class GameSound {
 public:
  using FileMap = std::map<std::string, std::string>;  // file names without extension, by key

  virtual ~GameSound() = default;
  void setSoundFileMap(FileMap map) { m_soundFileMap = std::move(map); }
  void setPathPrefixAndExtName(const std::string& prefix, const std::string& extName) {
    m_prefix = prefix, m_extName = extName;
  }
  std::optional<std::string> getPath(const std::string& key) const;
  void markLoaded(const std::string& key) { m_loadedSounds.insert(key); }

  virtual void setVolume(double volume) = 0;  // 0 to 1
  virtual double getVolume() const = 0;
  double getMaxVolume() const { return 1; }

 protected:
  FileMap m_soundFileMap;
  std::string m_prefix, m_extName;
  std::set<std::string> m_loadedSounds;
};

// The background music, one piece at a time.
class GameMusic : public GameSound, public Single<GameMusic> {
 public:
  ~GameMusic() override { stop(true); }
  void play(const std::string& key, bool loop);
  void stop(bool unload = false);
  void pause();
  void resume();
  bool isPlaying() const;
  void setVolume(double volume) override;
  double getVolume() const override;
};

class GameEffect : public GameSound, public Single<GameEffect> {
 public:
  ~GameEffect() override { unloadAll(); }
  // Returns the effect's id, or 0 if it cannot be played. Repeated calls in one frame play it once.
  int play(const std::string& key, bool loop = false);
  int playVoice(const std::string& key);  // stops the previous voice
  void stop(int id);
  void preload(const std::string& key);
  void preloadAll();
  void unload(const std::string& key);
  void unloadAll();
  void setVolume(double volume) override;
  double getVolume() const override;

 private:
  struct LastStart {
    long frame = -1;
    int id = 0;
  };
  std::map<std::string, LastStart> m_latest;  // by key
  int m_voice = 0;
};
