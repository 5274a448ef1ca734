#pragma once
#include <cairo.h>

#include <filesystem>
#include <string>

std::string readFile(const std::filesystem::path& path);

// Both functions write a whole file or nothing. `writeFile` skips a file that already has this content.
void writeFile(const std::filesystem::path& path, const std::string& content);
void writePng(const std::filesystem::path& path, cairo_surface_t* picture);
