#pragma once

#include "core/Json.h"

// The sounds of the game by their keys, from assets/sounds.json.

// Loads the whole built-in set of sounds. Does nothing for resource version "1.2.1", which has none.
void initAudio(const std::string& resVer);
// Switches to the downloaded set, with the voices that the player has chosen. Loads no sound yet.
void initDownloadAudio();
void switchLanguageAudio(int language);

// The volume until the player changes it.
inline constexpr double kUsualVolume = 0.5;
// Sets the volumes of music and effects to the saved ones.
void useSavedVolumes();

// Called when the host application has loaded the sounds.
void loadSoundCallback(const JsonNode& result);

// Plays what a player calls out: `key` is the number of a tile or the key of an effect. Stops the previous
// call, so that two voices never speak at once.
void playVoice(const std::string& key, int sex);
std::string voiceOf(const std::string& key, int sex);  // the key of the sound that playVoice plays

// Returns the key of a table animation's sound, which playVoice accepts too; empty if there is none.
std::string SpriteAudioConfig(int kind);
