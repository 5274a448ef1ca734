#pragma once
#include <string>

#include "Sound.h"

enum class Dialect { Mandarin, Sichuanese };

// Returns a player's spoken call or chat phrase. The key is "m" or "w" for a man's or a woman's voice,
// followed by a tile's value or the key of a claim or phrase. Throws if the key is unknown.
Sound speak(const std::string& key, Dialect dialect);
