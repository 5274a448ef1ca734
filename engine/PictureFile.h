#pragma once

#include <optional>
#include <string>

#include "engine/Surface.h"

// Returns the picture in ARGB8888, or nullptr if the file is not a picture. Ignores the file name's
// extension, since some are wrong. May be called from any thread.
Surface decodePicture(const std::string& file);

// The size in pixels. Reads only the beginning of a PNG or JPEG.
std::optional<SDL_Point> sizeOfPicture(const std::string& file);
