#include "Files.h"

#include <png.h>

#include <algorithm>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <vector>

namespace fs = std::filesystem;

namespace {

fs::path temporary(const fs::path& path) {
  return path.string() + ".new";
}

}  // namespace

std::string readFile(const fs::path& path) {
  std::ifstream in(path, std::ios::binary);
  if (!in) throw std::runtime_error("cannot read " + path.string());
  std::ostringstream content;
  content << in.rdbuf();
  return content.str();
}

void writeFile(const fs::path& path, const std::string& content) {
  std::error_code absent;
  if (fs::file_size(path, absent) == content.size() && !absent && readFile(path) == content) return;
  fs::create_directories(fs::absolute(path).parent_path());
  {
    std::ofstream out(temporary(path), std::ios::binary);
    out << content;
    if (!out.flush()) throw std::runtime_error("cannot write " + path.string());
  }
  fs::rename(temporary(path), path);
}

void writePng(const fs::path& path, cairo_surface_t* picture) {
  cairo_surface_flush(picture);
  const int width = cairo_image_surface_get_width(picture);
  const int height = cairo_image_surface_get_height(picture);
  const int stride = cairo_image_surface_get_stride(picture);
  const unsigned char* data = cairo_image_surface_get_data(picture);

  // Cairo's colours are multiplied by their alpha, those of a PNG are not.
  std::vector<unsigned char> plain(size_t(width) * height * 4);
  for (int y = 0; y < height; ++y) {
    const unsigned char* from = data + size_t(y) * stride;
    unsigned char* to = &plain[size_t(y) * width * 4];
    for (int x = 0; x < width; ++x, from += 4, to += 4) {
      const unsigned alpha = from[3];
      for (int c = 0; c < 3; ++c)
        to[c] = alpha ? static_cast<unsigned char>(std::min(255u, (from[c] * 255u + alpha / 2) / alpha)) : 0;
      to[3] = static_cast<unsigned char>(alpha);
    }
  }

  fs::create_directories(fs::absolute(path).parent_path());
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = width;
  image.height = height;
  image.format = PNG_FORMAT_BGRA;
  image.flags = PNG_IMAGE_FLAG_FAST;
  if (!png_image_write_to_file(&image, temporary(path).c_str(), 0, plain.data(), 0, nullptr))
    throw std::runtime_error("cannot write " + path.string() + ": " + image.message);
  fs::rename(temporary(path), path);
}
