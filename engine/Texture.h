#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"

class PictureFolders;
struct RendererTexture;
struct SDL_Surface;
struct StoredTexture;

// A picture that can be drawn. Its size is known at once; its pixels are loaded on other threads.
struct Texture {
  // In layout units. The picture may have more pixels than that.
  double width = 0, height = 0;

  // Whether the renderer has all its pixels.
  bool isReady() const;

 protected:
  Texture() = default;
};

using TexturePtr = std::shared_ptr<Texture>;

struct TextureLook {
  bool gray = false;
  bool nearest = false;
};

// Textures by the path of their picture. A picture that is shown twice is loaded once, and recently shown
// textures are kept, so that a screen that is opened again loads nothing. Getting a texture never waits for
// its pixels.
class TextureStore : public Single<TextureStore> {
 public:
  // Makes the texture's surface in ARGB8888. May be called several times, on any thread.
  using SurfaceCallback = std::function<SDL_Surface*()>;

  TextureStore();
  ~TextureStore();

  // Adds a folder that is searched before the others: downloaded pictures replace the game's own.
  void pushFrontFolder(const std::string& folder);
  bool exists(const std::string& path) const;
  // The picture's size in layout units, without loading it.
  Point sizeOf(const std::string& path);

  // Never fails: a red square replaces a picture that cannot be loaded, with one line in the log.
  TexturePtr get(const std::string& path, TextureLook look = {});
  // The picture, seen only where the shape is opaque.
  TexturePtr clipped(const std::string& path, const std::string& shape);
  TexturePtr fromCallback(SurfaceCallback makeSurface, double width, double height);
  // Takes ownership of the surface.
  TexturePtr fromSurface(SDL_Surface* surface, double width, double height);
  // Like get(), but starts loading at once, even without WorkerPool::isAsync().
  std::vector<TexturePtr> preload(const std::vector<std::string>& paths);

  // -- For the frame
  // Uploads loaded textures to the renderer: those missed in the last frame first, a few MB a frame.
  void uploadPending();
  // Returns what the renderer draws. Until that is uploaded, returns nullptr with `skipMissing`, and waits
  // without it.
  const RendererTexture* getUploaded(const Texture& texture, bool skipMissing);
  // Waits at most this long for the textures that this frame has missed. Returns true when all are ready.
  bool awaitMissed(double milliseconds);
  // To be called when the renderer has lost its textures.
  void reloadAll();
  // To be called for a new zoom: loads all textures again that are not from files. The old ones are shown
  // meanwhile.
  void reloadFromCallbacks();
  bool hasPending() const;

  // The memory that all textures take.
  static size_t bytes();
  // The number of files decoded since the start, and the paths of those decoded more than once.
  int decodeCount() const;
  std::vector<std::string> decodedTwice() const;

 private:
  // How often a file was decoded. Outlives its texture.
  struct DecodeCount {
    std::string name;
    int times = 0;
  };

  std::shared_ptr<StoredTexture> fromFile(const std::string& path, const std::string& lookName,
                                          const std::function<void(SDL_Surface&)>& edit);
  std::shared_ptr<StoredTexture> create(SurfaceCallback makeSurface, Point size);
  void loadIfNeeded(StoredTexture& texture);
  void startLoading(StoredTexture& texture);
  void uploadIfLoaded(StoredTexture& texture);
  void startUploading(StoredTexture& texture);
  void uploadNow(StoredTexture& texture);
  void addMissed(StoredTexture& texture);
  void evictUnused();

  std::unique_ptr<PictureFolders> m_folders;
  std::unordered_map<std::string, std::shared_ptr<StoredTexture>> m_fromFiles;  // by StoredTexture::key
  std::vector<std::weak_ptr<StoredTexture>> m_pending, m_missed;
  size_t m_uploadLeft;                                // bytes that this frame may still upload
  std::map<std::string, DecodeCount> m_decodeCounts;  // by StoredTexture::key
};
