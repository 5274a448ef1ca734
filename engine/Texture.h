#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

struct RendererTexture;
struct SDL_Surface;

// A picture. Its size is known at once; its pixels are made on other threads and arrive later.
struct Texture {
  // In layout units. The picture may have more pixels than that.
  double width = 0, height = 0;

  // Whether the renderer has all its pixels.
  bool isThere() const;

 protected:
  Texture() = default;
};

using TexturePtr = std::shared_ptr<Texture>;

struct TextureLook {
  bool gray = false;
  bool nearest = false;
};

// Pictures by path. A picture that is shown twice is loaded once, and recently shown pictures are kept, so
// that a screen that is opened again loads nothing. Asking for a picture never waits for it.
class TextureStore : public Single<TextureStore> {
 public:
  // Makes the picture's surface in ARGB8888. May be called several times, on any thread.
  using Recipe = std::function<SDL_Surface*()>;

  TextureStore();
  ~TextureStore();

  // Adds a folder that is searched before the others: downloaded pictures replace the game's own.
  void pushFrontFolder(const std::string& folder);

  // Never fails: a red rectangle replaces a picture that cannot be loaded, with one line in the log.
  TexturePtr get(const std::string& path, TextureLook look = {});
  // The picture, seen only where the shape is opaque.
  TexturePtr clipped(const std::string& path, const std::string& shape);
  TexturePtr fromRecipe(Recipe recipe, double width, double height);
  // Takes ownership of the surface.
  TexturePtr fromSurface(SDL_Surface* surface, double width, double height);
  // Like get(), but starts decoding at once, even without Workshop::worksAhead().
  std::vector<TexturePtr> preload(const std::vector<std::string>& paths);

  // The picture's size in layout units, without loading it.
  Point sizeOf(const std::string& path);
  bool exists(const std::string& path) const;

  // -- For the frame
  // Passes finished pictures to the renderer: those missing in the last frame first, a few MB a frame.
  void receive();
  // With `isWatched`, returns nullptr while the pixels are missing. Without it, waits for them.
  const RendererTexture* pixelsOf(const Texture& texture, bool isWatched);
  // Waits at most this long for the pictures that this frame lacks. Returns true when all are there.
  bool awaitMissed(double milliseconds);
  // Called when the renderer has lost its pictures: loads them again.
  void loadAgain();
  // Called for a new zoom: replaces all pictures that are not from files. The old ones are shown meanwhile.
  void makeAgain();
  bool isBusy() const;

  static size_t bytes();
  // The number of decodings since the start, and the paths of pictures that were decoded more than once.
  int decodes() const;
  std::vector<std::string> decodedTwice() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
