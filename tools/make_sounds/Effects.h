#pragma once
#include <string>

#include "Sound.h"

// The sound for an effect's key, in the same scale as the music. An unknown key is an error.
Sound makeEffect(const std::string& key);
