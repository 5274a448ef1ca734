#include "engine/PictureFile.h"

#include <SDL_image.h>
#include <png.h>
#include <sys/mman.h>

#include <cstdlib>
#include <fstream>

namespace {
constexpr unsigned kLongestSide = 8192;
constexpr size_t kLargePage = 2u << 20;

// Uses large memory pages: allocating small ones takes as long as decoding the picture.
Surface blankSurface(int width, int height) {
  const size_t bytes = size_t(width) * height * 4;
  void* pixels = nullptr;
  if (bytes < kLargePage || posix_memalign(&pixels, kLargePage, bytes) != 0)
    return Surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
  madvise(pixels, bytes, MADV_HUGEPAGE);
  Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_ARGB8888));
  if (surface) {
    surface->userdata = pixels;
  } else {
    std::free(pixels);
  }
  return surface;
}

// Decodes directly into ARGB8888, without a second copy.
Surface decodePng(png_image& png) {
  const bool fits = png.width <= kLongestSide && png.height <= kLongestSide;
  Surface surface = fits ? blankSurface(int(png.width), int(png.height)) : nullptr;
  png.format = SDL_BYTEORDER == SDL_LIL_ENDIAN ? PNG_FORMAT_BGRA : PNG_FORMAT_ARGB;
  png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
  const bool read = surface && png_image_finish_read(&png, nullptr, surface->pixels, surface->pitch, nullptr);
  png_image_free(&png);
  return read ? std::move(surface) : nullptr;
}

int numberIn(std::istream& file, int bytes) {
  unsigned number = 0;
  while (bytes-- > 0) number = number << 8 | (file.get() & 255);
  return int(number);
}

std::optional<SDL_Point> sizeInHeader(std::istream& file) {
  constexpr int kPng = 0x8950, kJpeg = 0xffd8, kJpegFrame = 0xffc0, kJpegProgressiveFrame = 0xffc2;
  const int kind = numberIn(file, 2);
  if (kind == kPng) return SDL_Point{numberIn(file.ignore(14), 4), numberIn(file, 4)};
  while (kind == kJpeg && file) {
    const int marker = numberIn(file, 2), length = numberIn(file, 2);
    if (marker >= kJpegFrame && marker <= kJpegProgressiveFrame) {
      const int height = numberIn(file.ignore(1), 2);
      return SDL_Point{numberIn(file, 2), height};
    }
    if (length < 2) break;
    file.ignore(length - 2);
  }
  return std::nullopt;
}
}  // namespace

Surface decodePicture(const std::string& file) {
  if (file.empty()) return nullptr;
  if (png_image png{.version = PNG_IMAGE_VERSION}; png_image_begin_read_from_file(&png, file.c_str()))
    return decodePng(png);
  const Surface other(IMG_Load(file.c_str()));
  return Surface(other ? SDL_ConvertSurfaceFormat(other.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
}

std::optional<SDL_Point> sizeOfPicture(const std::string& file) {
  std::ifstream header(file, std::ios::binary);
  const auto fits = [](int side) { return side > 0 && unsigned(side) <= kLongestSide; };
  if (const auto size = sizeInHeader(header))
    return header && fits(size->x) && fits(size->y) ? size : std::nullopt;
  const Surface whole = decodePicture(file);
  return whole ? std::optional(SDL_Point{whole->w, whole->h}) : std::nullopt;
}
