#pragma once

#include <optional>
#include <string>

#include "engine/Renderer.h"

// Returns the picture in ARGB8888, or nullptr when the file is no picture. Ignores the ending of the file's
// name, as some are wrong. May be called from any thread.
Surface decodePicture(const std::string& file);

// The size in pixels. Reads only the beginning of a PNG or JPEG.
std::optional<SDL_Point> sizeOfPicture(const std::string& file);
