#pragma once

#include <optional>
#include <string>

#include "engine/Renderer.h"

// In ARGB8888; none when the file is no picture. The ending does not tell the kind of picture: some names end
// oddly. May be called from any thread.
Surface decodePicture(const std::string& file);

// In pixels. Of a PNG or a JPEG only the beginning is read.
std::optional<SDL_Point> sizeOfPicture(const std::string& file);
