#include "engine/Texture.h"

#include <SDL.h>
#include <SDL_image.h>
#include <sys/stat.h>

#include <fstream>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <numeric>

#include "engine/Canvas.h"
#include "engine/FrameClock.h"
#include "engine/Log.h"
#include "engine/PictureFile.h"

namespace {
// Up to here pictures stay that nobody shows: all screens and windows and a hand take a little less.
constexpr size_t kMostBytes = 136u << 20;
size_t liveBytes = 0;

size_t bytesOf(const Texture& texture) {
  return size_t(texture.pixelsWide) * texture.pixelsHigh * 4;
}

// Paths come from data files and from names that a server sends: they never lead out of the folders.
bool staysInside(const std::string& path) {
  return !path.empty() && path[0] != '/' && path.find("..") == std::string::npos;
}

std::string identityOf(const struct stat& file) {
  std::string identity;
  for (const long long part : {(long long)file.st_dev, (long long)file.st_ino, (long long)file.st_size,
                               (long long)file.st_mtim.tv_sec, (long long)file.st_mtim.tv_nsec})
    identity += std::to_string(part) + " ";
  return identity;
}

Surface placeholder() {
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_ARGB8888));
  SDL_FillRect(surface.get(), nullptr, 0x60c8352b);
  const SDL_Rect middle{3, 3, 58, 58};
  SDL_FillRect(surface.get(), &middle, 0x40c8352b);
  return surface;
}

template <class Change>
void eachPixel(SDL_Surface& surface, Change change) {
  for (int y = 0; y < surface.h; ++y) {
    Uint32* row = rowOf(surface, y);
    for (int x = 0; x < surface.w; ++x) row[x] = change(x, y, row[x]);
  }
}

bool isOpaque(const SDL_Surface& surface) {
  for (int y = 0; y < surface.h; ++y) {
    const Uint32* row = rowOf(surface, y);
    if (std::reduce(row, row + surface.w, ~0u, std::bit_and()) >> 24 != 255) return false;
  }
  return true;
}

void makeGray(SDL_Surface& surface) {
  eachPixel(surface, [](int, int, Uint32 p) {
    const Uint32 light = ((p >> 16 & 255) * 77 + (p >> 8 & 255) * 150 + (p & 255) * 29) >> 8;
    return (p & 0xff000000) | light << 16 | light << 8 | light;
  });
}

void cutOut(SDL_Surface& surface, const SDL_Surface& mask) {
  eachPixel(surface, [&](int x, int y, Uint32 p) {
    const Uint32 m = rowOf(mask, y * mask.h / surface.h)[x * mask.w / surface.w];
    return (p & 0xffffff) | ((p >> 24) * (m >> 24) / 255) << 24;
  });
}
}  // namespace

Texture::Texture() = default;

Texture::~Texture() {
  liveBytes -= bytesOf(*this);
}

// One picture may lie under several names, linked to one another: it is known by its file, not by its path.
struct Source {
  std::string path, file, identity;
};

struct TextureStore::Impl {
  struct Decoded {
    std::string path;
    int times = 0;
  };
  std::vector<std::string> folders;
  std::unordered_map<std::string, Point> sizes;  // by file
  // By identity, with the look behind it.
  std::unordered_map<std::string, TexturePtr> textures;
  std::unordered_map<std::string, std::future<Surface>> coming;
  std::map<std::string, Decoded> decoded;

  Source find(const std::string& path) const {
    struct stat info;
    for (const std::string& folder : folders)
      if (const std::string file = folder + "/" + path;
          staysInside(path) && stat(file.c_str(), &info) == 0 && S_ISREG(info.st_mode))
        return {path, file, identityOf(info)};
    return {path, "", "no " + path};
  }

  void beginDecoding(const Source& picture) {
    if (!textures.contains(picture.identity) && !coming.contains(picture.identity))
      coming[picture.identity] = std::async(std::launch::async, decodePicture, picture.file);
  }

  Surface load(const Source& picture) {
    auto begun = coming.extract(picture.identity);
    if (Surface loaded = begun ? begun.mapped().get() : decodePicture(picture.file)) return loaded;
    FwLog("no such picture: " + picture.path);
    return placeholder();
  }

  // The picture in one of its looks, which `change` gives it when it is not yet known.
  template <class Change>
  TexturePtr texture(const Source& picture, const std::string& look, bool nearest, Change change) {
    const std::string key = picture.identity + look;
    if (const auto known = textures.find(key); known != textures.end()) return known->second;
    Surface surface = load(picture);
    change(*surface);
    const auto told = sizes.find(picture.file);
    const Point size = told != sizes.end() ? told->second : Point{double(surface->w), double(surface->h)};
    const TexturePtr texture = getInstance().fromSurface(surface.release(), size.x, size.y, nearest);
    texture->pixels->shownAt = FrameClock::getInstance().now();
    textures[key] = texture;
    decoded[key] = {picture.path + look, decoded[key].times + 1};
    dropIdle();
    return texture;
  }

  // What was shown last goes last.
  void dropIdle() {
    if (liveBytes <= kMostBytes) return;
    std::multimap<double, std::string> idle;
    for (const auto& [key, texture] : textures)
      if (texture.use_count() == 1) idle.emplace(texture->pixels->shownAt, key);
    for (const auto& [shownAt, key] : idle)
      if (liveBytes > kMostBytes) textures.erase(key);
  }
};

TextureStore::TextureStore() : m_impl(std::make_unique<Impl>()) {
  IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
}

TextureStore::~TextureStore() = default;

void TextureStore::pushFrontFolder(const std::string& folder) {
  m_impl->folders.insert(m_impl->folders.begin(), folder);
  std::ifstream file(folder + "/sizes.json");
  if (!file) return;
  const auto sizes = nlohmann::json::parse(file, nullptr, false);
  if (!sizes.is_object()) return;
  for (const auto& [path, size] : sizes.items())
    if (size.is_array() && size.size() == 2 && size[0].is_number() && size[1].is_number())
      m_impl->sizes[folder + "/" + path] = {size[0], size[1]};
}

bool TextureStore::exists(const std::string& path) const {
  return !m_impl->find(path).file.empty();
}

TexturePtr TextureStore::fromSurface(SDL_Surface* surface, double width, double height, bool nearest) {
  auto texture = std::make_shared<Texture>();
  const int wide = surface->w, high = surface->h;
  const bool opaque = isOpaque(*surface);
  texture->pixels = Canvas::getInstance().renderer().take(Surface(surface), nearest);
  texture->pixels->opaque = opaque;
  texture->pixelsWide = wide, texture->pixelsHigh = high;
  texture->width = width, texture->height = height;
  liveBytes += bytesOf(*texture);
  return texture;
}

Point TextureStore::sizeOf(const std::string& path) {
  if (const auto known = m_impl->sizes.find(m_impl->find(path).file); known != m_impl->sizes.end())
    return known->second;
  const TexturePtr texture = get(path);
  return {texture->width, texture->height};
}

TexturePtr TextureStore::get(const std::string& path, TextureLook look) {
  const char* name = look.gray ? " in grey" : look.nearest ? " in blocks" : "";
  return m_impl->texture(m_impl->find(path), name, look.nearest, [&](SDL_Surface& surface) {
    if (look.gray) makeGray(surface);
  });
}

void TextureStore::preload(const std::vector<std::string>& paths) {
  for (const std::string& path : paths) m_impl->beginDecoding(m_impl->find(path));
}

TexturePtr TextureStore::getSoon(const std::string& path) {
  const Source picture = m_impl->find(path);
  m_impl->beginDecoding(picture);
  const auto begun = m_impl->coming.find(picture.identity);
  const bool waiting = begun != m_impl->coming.end() &&
                       begun->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  return waiting ? nullptr : m_impl->texture(picture, "", false, [](SDL_Surface&) {});
}

TexturePtr TextureStore::clipped(const std::string& path, const std::string& shape) {
  return m_impl->texture(m_impl->find(path), " within " + shape, false,
                         [&](SDL_Surface& surface) { cutOut(surface, *m_impl->load(m_impl->find(shape))); });
}

size_t TextureStore::bytes() {
  return liveBytes;
}

int TextureStore::decodes() const {
  int all = 0;
  for (const auto& [key, decoded] : m_impl->decoded) all += decoded.times;
  return all;
}

std::vector<std::string> TextureStore::decodedTwice() const {
  std::vector<std::string> keys;
  for (const auto& [key, decoded] : m_impl->decoded)
    if (decoded.times > 1) keys.push_back(decoded.path);
  return keys;
}
