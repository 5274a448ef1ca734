#pragma once

#include "core/Json.h"

// The sounds of the game by their keys, from assets/sounds.json.

// The built-in set; all of it is loaded at once. The resource version "1.2.1" has no sounds.
void initAudio(const std::string& resVer);
// The downloaded set, with the voices that the player has chosen. Each sound is loaded when it is first
// played.
void initDownloadAudio();
void switchLanguageAudio(int language);

// The volume of somebody who has not chosen one. It is saved as his, so that the remote's steps begin there.
inline constexpr double kUsualVolume = 0.5;
// What is heard is what is saved.
void useSavedVolumes();

// The application has loaded the sounds.
void loadSoundCallback(const JsonNode& result);

// A player says something: a tile's number or an effect's key, in the voice of that sex. Whoever still speaks
// is cut short, so that no two voices are heard at once.
void playVoice(const std::string& key, int sex);
std::string voiceOf(const std::string& key, int sex);  // the key of that sound

// The effect of a table animation, by its kind; empty for a silent one. The voice is "m" or "w" before it.
std::string SpriteAudioConfig(int kind);
