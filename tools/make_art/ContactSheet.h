#pragma once
#include <filesystem>
#include <string>

#include "Studio.h"

// Draws pictures side by side on the felt. `what` is "tiles" for tiles as the seats show them, a subject of
// the gallery, or a part of the pictures' paths.
void drawContactSheet(const Studio& studio, const Gallery& gallery, const Assets& assets,
                      const std::string& what, const std::filesystem::path& file);
