#pragma once
#include <filesystem>

#include "Sound.h"

// Writes an Ogg Vorbis file. All channels must have the same length.
void writeOgg(const std::filesystem::path& file, const Channels& channels, float quality);
