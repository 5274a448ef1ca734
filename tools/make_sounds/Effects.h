#pragma once
#include <string>

#include "Sound.h"

// The sound effect of this name. Its notes, if any, fit the music. An unknown name is an error.
Sound makeEffect(const std::string& key);
