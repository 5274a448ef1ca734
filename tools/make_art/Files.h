#pragma once
#include <cairo.h>

#include <filesystem>
#include <string>

std::string readFile(const std::filesystem::path& path);

// A file appears whole or not at all; one that already holds the same is left alone.
void writeFile(const std::filesystem::path& path, const std::string& content);
void writePng(const std::filesystem::path& path, cairo_surface_t* picture);
