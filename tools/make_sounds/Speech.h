#pragma once
#include <string>

#include "Sound.h"

enum class Dialect { Mandarin, Sichuanese };

// The words that a player calls: the key is "m" or "w" for a man's or a woman's voice, then the value of a
// tile or the key of a claim or a chat phrase. An unknown key is an error.
Sound speak(const std::string& key, Dialect dialect);
