#pragma once

#include <deque>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

struct SDL_Texture;
struct SDL_Surface;

// A picture as the screen's renderer holds it.
struct Texture {
  SDL_Texture* texture = nullptr;
  int pixelsWide = 0, pixelsHigh = 0;
  // Its size in layout units: a picture may be drawn finer than it is large.
  double width = 0, height = 0;

  Texture() = default;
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

  // Searched first to last: downloaded pictures come before the game's own.
  void addFolder(const std::string& folder);

  // Never fails: a picture that cannot be loaded is a plain marked rectangle, with one line in the log.
  TexturePtr get(const std::string& path, TextureLook look = {});

  // The picture's size in layout units, without loading it where the size is known.
  Point sizeOf(const std::string& path);

  // The picture, seen only where the shape is opaque.
  TexturePtr clipped(const std::string& path, const std::string& shape);

  bool exists(const std::string& path) const { return !find(path).empty(); }

  // Takes the surface over.
  TexturePtr fromSurface(SDL_Surface* surface, double width, double height, bool nearest = false);

  static size_t bytes();

 private:
  static constexpr size_t kRecentBytes = 40u << 20;

  SDL_Surface* load(const std::string& path) const;
  SDL_Surface* loadPixels(const std::string& path) const;
  std::string find(const std::string& path) const;
  Point naturalSize(const std::string& path, const SDL_Surface& surface) const;
  TexturePtr keep(const std::string& key, const TexturePtr& texture);

  std::vector<std::string> m_folders;
  std::unordered_map<std::string, Point> m_sizes;
  std::unordered_map<std::string, std::weak_ptr<Texture>> m_textures;
  std::deque<TexturePtr> m_recent;
  size_t m_recentBytes = 0;
};
