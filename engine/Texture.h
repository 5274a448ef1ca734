#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

struct Pixels;
struct SDL_Surface;

// A picture. Its size is known from the start; its pixels are made beside the frames and come later.
struct Texture {
  // In layout units: a picture may be drawn finer than it is large.
  double width = 0, height = 0;

  // The renderer holds all of it.
  bool isThere() const;

 protected:
  Texture() = default;
};

using TexturePtr = std::shared_ptr<Texture>;

struct TextureLook {
  bool gray = false;
  bool nearest = false;
};

// Pictures by their path. Two who show the same picture share it, and what was shown lately stays, so that
// a screen that is entered again loads nothing. Asking for a picture never waits for it.
class TextureStore : public Single<TextureStore> {
 public:
  // Makes a new surface in ARGB8888, on any thread, and again when the renderer has lost it.
  using Recipe = std::function<SDL_Surface*()>;

  TextureStore();
  ~TextureStore();

  // Searched before all that came earlier: downloaded pictures come before the game's own.
  void pushFrontFolder(const std::string& folder);

  // Never fails: a picture that cannot be loaded is a plain marked rectangle, with one line in the log.
  TexturePtr get(const std::string& path, TextureLook look = {});
  // The picture, seen only where the shape is opaque.
  TexturePtr clipped(const std::string& path, const std::string& shape);
  TexturePtr fromRecipe(Recipe recipe, double width, double height);
  // Takes the surface over.
  TexturePtr fromSurface(SDL_Surface* surface, double width, double height);
  // As `get`, for what will be shown soon: they are decoded even where nobody watches.
  std::vector<TexturePtr> preload(const std::vector<std::string>& paths);

  // The picture's size in layout units, without loading it.
  Point sizeOf(const std::string& path);
  bool exists(const std::string& path) const;

  // -- For the frame
  // Hands what is ready to the renderer: no more of it than one frame bears, and first what was missed.
  void receive();
  // Null while it is not there, and then it counts as missed. For a frame that is not watched it is made now.
  const Pixels* pixelsOf(const Texture& texture, bool isWatched);
  // True when all that this frame has missed is there within so long.
  bool awaitMissed(double milliseconds);
  // The renderer has lost its pictures.
  void loadAgain();
  // Recipes, but for those of files, now make something else. What is there is shown until that has come.
  void makeAgain();
  bool isBusy() const;

  static size_t bytes();
  // How many pictures were decoded since the start, and the paths of those that had been before.
  int decodes() const;
  std::vector<std::string> decodedTwice() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
