#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

struct Pixels;
struct SDL_Surface;

// A picture as the screen's renderer holds it.
struct Texture {
  std::unique_ptr<Pixels> pixels;
  int pixelsWide = 0, pixelsHigh = 0;
  // Its size in layout units: a picture may be drawn finer than it is large.
  double width = 0, height = 0;

  Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;
  ~Texture();
};

using TexturePtr = std::shared_ptr<Texture>;

struct TextureLook {
  bool gray = false;
  bool nearest = false;
};

// Pictures by their path. Two who show the same picture share it, and what was shown lately stays, so that
// a screen that is entered again loads nothing.
class TextureStore : public Single<TextureStore> {
 public:
  TextureStore();
  ~TextureStore();

  // Searched before all that came earlier: downloaded pictures come before the game's own.
  void pushFrontFolder(const std::string& folder);

  // Never fails: a picture that cannot be loaded is a plain marked rectangle, with one line in the log.
  TexturePtr get(const std::string& path, TextureLook look = {});

  // The same without the wait: none while the picture is being decoded beside the frames.
  TexturePtr getSoon(const std::string& path);
  // Decodes them beside the frames, so that none has to wait when they are first shown.
  void preload(const std::vector<std::string>& paths);

  // The picture's size in layout units, without loading it where the size is known.
  Point sizeOf(const std::string& path);

  // The picture, seen only where the shape is opaque.
  TexturePtr clipped(const std::string& path, const std::string& shape);

  bool exists(const std::string& path) const;

  // Takes the surface over.
  TexturePtr fromSurface(SDL_Surface* surface, double width, double height, bool nearest = false);

  static size_t bytes();
  // How many pictures were decoded since the start, and the paths of those that had been before.
  int decodes() const;
  std::vector<std::string> decodedTwice() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
