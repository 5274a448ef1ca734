#include "engine/Audio.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/Log.h"

namespace {
int toMixer(double volume) {
  return int(std::lround(std::clamp(volume, 0., 1.) * MIX_MAX_VOLUME));
}

// Closing the device waits for three times so many, also where nobody listens.
int samplesAtOnce() {
  return SDL_GetCurrentAudioDriver() == std::string_view("dummy") ? 256 : 1024;
}
}  // namespace

Audio::Audio(const std::string& folder) : m_folders{folder} {
  m_open =
      SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, samplesAtOnce()) == 0;
  if (!m_open) FwLog(std::string("no sound: ") + SDL_GetError());
  if (m_open) Mix_AllocateChannels(32);
}

Audio::~Audio() {
  if (!m_open) return;
  Mix_HaltChannel(-1);
  stopMusic(true);
  for (const auto& [file, chunk] : m_effects) Mix_FreeChunk(chunk);
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

std::string Audio::pathOf(const std::string& file) const {
  std::error_code unreadable;
  for (const std::string& folder : m_folders)
    if (const std::string path = folder + "/" + file; std::filesystem::exists(path, unreadable)) return path;
  return "";
}

void Audio::setMuted(bool muted) {
  m_muted = muted;
  setMusicVolume(m_musicVolume);
  setEffectVolume(m_effectVolume);
}

void Audio::playMusic(const std::string& file, bool loop) {
  if (!m_open) return;
  if (file != m_musicFile || !m_music) {
    stopMusic(true);
    m_music = Mix_LoadMUS(pathOf(file).c_str());
    if (!m_music) return FwLog("no such music: " + file);
    m_musicFile = file;
  }
  Mix_PlayMusic(m_music, loop ? -1 : 1);
}

void Audio::stopMusic(bool unload) {
  if (!m_open) return;
  Mix_HaltMusic();
  if (!unload || !m_music) return;
  Mix_FreeMusic(m_music);
  m_music = nullptr;
  m_musicFile.clear();
}

void Audio::pauseMusic() {
  if (m_open) Mix_PauseMusic();
}

void Audio::resumeMusic() {
  if (m_open) Mix_ResumeMusic();
}

bool Audio::isMusicPlaying() const {
  return m_open && Mix_PlayingMusic() && !Mix_PausedMusic();
}

void Audio::setMusicVolume(double volume) {
  m_musicVolume = volume;
  if (m_open) Mix_VolumeMusic(toMixer(m_muted ? 0 : volume));
}

Mix_Chunk* Audio::effect(const std::string& file) {
  if (!m_open) return nullptr;
  if (const auto known = m_effects.find(file); known != m_effects.end()) return known->second;
  Mix_Chunk* chunk = Mix_LoadWAV(pathOf(file).c_str());
  if (!chunk) FwLog("no such sound: " + file);
  return m_effects[file] = chunk;
}

void Audio::preloadEffect(const std::string& file) {
  effect(file);
}

void Audio::unloadEffect(const std::string& file) {
  const auto known = m_effects.find(file);
  if (known == m_effects.end()) return;
  Mix_FreeChunk(known->second);
  m_effects.erase(known);
}

int Audio::playEffect(const std::string& file, bool loop) {
  Mix_Chunk* chunk = effect(file);
  if (!chunk) return 0;
  const int channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
  if (channel < 0) return 0;
  Mix_Volume(channel, toMixer(m_muted ? 0 : m_effectVolume));
  return m_idOnChannel[channel] = ++m_lastId;
}

int Audio::channelOf(int id) const {
  for (const auto& [channel, playing] : m_idOnChannel)
    if (playing == id) return channel;
  return -1;
}

bool Audio::isEffectPlaying(int id) const {
  const int channel = channelOf(id);
  return channel >= 0 && Mix_Playing(channel);
}

void Audio::stopEffect(int id) {
  if (const int channel = channelOf(id); channel >= 0) Mix_HaltChannel(channel);
}

void Audio::setEffectVolume(double volume) {
  m_effectVolume = volume;
  if (m_open) Mix_Volume(-1, toMixer(m_muted ? 0 : volume));
}
