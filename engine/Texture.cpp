#include "engine/Texture.h"

#include <SDL.h>
#include <SDL_image.h>
#include <sys/stat.h>

#include <fstream>
#include <future>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/Canvas.h"
#include "engine/FrameClock.h"
#include "engine/Log.h"
#include "engine/Renderer.h"

namespace {
constexpr size_t kMostIdleBytes = 64u << 20;  // of pictures that nobody shows
size_t liveBytes = 0;

size_t bytesOf(const Texture& texture) {
  return size_t(texture.pixelsWide) * texture.pixelsHigh * 4;
}

// Paths come from data files and from names that a server sends: they never lead out of the folders.
bool staysInside(const std::string& path) {
  return !path.empty() && path[0] != '/' && path.find("..") == std::string::npos;
}

Surface placeholder() {
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_ARGB8888));
  SDL_FillRect(surface.get(), nullptr, 0x60c8352b);
  const SDL_Rect middle{3, 3, 58, 58};
  SDL_FillRect(surface.get(), &middle, 0x40c8352b);
  return surface;
}

// The ending does not tell the kind of picture: some names end oddly.
Surface decode(const std::string& file) {
  Surface loaded(file.empty() ? nullptr : IMG_Load(file.c_str()));
  if (!loaded || loaded->format->format == SDL_PIXELFORMAT_ARGB8888) return loaded;
  return Surface(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

template <class Change>
void eachPixel(SDL_Surface& surface, Change change) {
  for (int y = 0; y < surface.h; ++y) {
    auto* row = reinterpret_cast<Uint32*>(static_cast<char*>(surface.pixels) + y * surface.pitch);
    for (int x = 0; x < surface.w; ++x) row[x] = change(x, y, row[x]);
  }
}

void makeGray(SDL_Surface& surface) {
  eachPixel(surface, [](int, int, Uint32 p) {
    const Uint32 light = ((p >> 16 & 255) * 77 + (p >> 8 & 255) * 150 + (p & 255) * 29) >> 8;
    return (p & 0xff000000) | light << 16 | light << 8 | light;
  });
}
}  // namespace

Texture::Texture() = default;

Texture::~Texture() {
  liveBytes -= bytesOf(*this);
}

struct TextureStore::Impl {
  std::vector<std::string> folders;
  std::unordered_map<std::string, Point> sizes;  // by file
  std::unordered_map<std::string, TexturePtr> textures;
  std::unordered_map<std::string, std::future<Surface>> coming;  // by path
  std::map<std::string, int> decodes;

  std::string find(const std::string& path) const {
    if (!staysInside(path)) return "";
    struct stat info;
    for (const std::string& folder : folders)
      if (const std::string file = folder + "/" + path;
          stat(file.c_str(), &info) == 0 && S_ISREG(info.st_mode))
        return file;
    return "";
  }

  Surface load(const std::string& path) {
    auto begun = coming.extract(path);
    if (Surface loaded = begun ? begun.mapped().get() : decode(find(path))) return loaded;
    FwLog("no such picture: " + path);
    return placeholder();
  }

  Point naturalSize(const std::string& path, const SDL_Surface& surface) const {
    const auto known = sizes.find(find(path));
    return known != sizes.end() ? known->second : Point{double(surface.w), double(surface.h)};
  }

  TexturePtr keep(const std::string& key, const TexturePtr& texture) {
    ++decodes[key];
    texture->pixels->shownAt = FrameClock::getInstance().now();
    textures[key] = texture;
    dropIdle();
    return texture;
  }

  // What was shown last goes last.
  void dropIdle() {
    std::multimap<double, std::string, std::greater<>> idle;
    for (const auto& [key, texture] : textures)
      if (texture.use_count() == 1) idle.emplace(texture->pixels->shownAt, key);
    size_t bytes = 0;
    for (const auto& [shownAt, key] : idle)
      if ((bytes += bytesOf(*textures[key])) > kMostIdleBytes) textures.erase(key);
  }
};

TextureStore::TextureStore() : m_impl(std::make_unique<Impl>()) {
  IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
}

TextureStore::~TextureStore() = default;

void TextureStore::addFolder(const std::string& folder) {
  m_impl->folders.push_back(folder);
  std::ifstream file(folder + "/sizes.json");
  if (!file) return;
  const auto sizes = nlohmann::json::parse(file, nullptr, false);
  if (!sizes.is_object()) return;
  for (const auto& [path, size] : sizes.items())
    if (size.is_array() && size.size() == 2 && size[0].is_number() && size[1].is_number())
      m_impl->sizes[folder + "/" + path] = {size[0], size[1]};
}

bool TextureStore::exists(const std::string& path) const {
  return !m_impl->find(path).empty();
}

TexturePtr TextureStore::fromSurface(SDL_Surface* surface, double width, double height, bool nearest) {
  auto texture = std::make_shared<Texture>();
  const int wide = surface->w, high = surface->h;
  texture->pixels = Canvas::getInstance().renderer().take(Surface(surface), nearest);
  texture->pixelsWide = wide, texture->pixelsHigh = high;
  texture->width = width, texture->height = height;
  liveBytes += bytesOf(*texture);
  return texture;
}

Point TextureStore::sizeOf(const std::string& path) {
  if (const auto known = m_impl->sizes.find(m_impl->find(path)); known != m_impl->sizes.end())
    return known->second;
  const TexturePtr texture = get(path);
  return {texture->width, texture->height};
}

TexturePtr TextureStore::get(const std::string& path, TextureLook look) {
  const std::string key = path + (look.gray ? " in grey" : look.nearest ? " in blocks" : "");
  if (const auto known = m_impl->textures.find(key); known != m_impl->textures.end()) return known->second;
  Surface surface = m_impl->load(path);
  if (look.gray) makeGray(*surface);
  const Point size = m_impl->naturalSize(path, *surface);
  return m_impl->keep(key, fromSurface(surface.release(), size.x, size.y, look.nearest));
}

void TextureStore::preload(const std::vector<std::string>& paths) {
  for (const std::string& path : paths)
    if (!m_impl->textures.contains(path) && !m_impl->coming.contains(path))
      m_impl->coming[path] = std::async(std::launch::async, decode, m_impl->find(path));
}

TexturePtr TextureStore::getSoon(const std::string& path) {
  preload({path});
  const auto begun = m_impl->coming.find(path);
  const bool waiting = begun != m_impl->coming.end() &&
                       begun->second.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  return waiting ? nullptr : get(path);
}

TexturePtr TextureStore::clipped(const std::string& path, const std::string& shape) {
  const std::string key = path + " within " + shape;
  if (const auto known = m_impl->textures.find(key); known != m_impl->textures.end()) return known->second;
  Surface surface = m_impl->load(path);
  const Surface mask = m_impl->load(shape);
  eachPixel(*surface, [&](int x, int y, Uint32 p) {
    const int row = y * mask->h / surface->h, column = x * mask->w / surface->w;
    const Uint32 m = reinterpret_cast<Uint32*>(static_cast<char*>(mask->pixels) + row * mask->pitch)[column];
    return (p & 0xffffff) | ((p >> 24) * (m >> 24) / 255) << 24;
  });
  const Point size = m_impl->naturalSize(path, *surface);
  return m_impl->keep(key, fromSurface(surface.release(), size.x, size.y));
}

size_t TextureStore::bytes() {
  return liveBytes;
}

int TextureStore::decodes() const {
  int all = 0;
  for (const auto& [key, count] : m_impl->decodes) all += count;
  return all;
}

std::vector<std::string> TextureStore::decodedTwice() const {
  std::vector<std::string> keys;
  for (const auto& [key, count] : m_impl->decodes)
    if (count > 1) keys.push_back(key);
  return keys;
}
