#include "engine/Texture.h"

#include <SDL.h>
#include <SDL_image.h>
#include <sys/stat.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/Canvas.h"
#include "engine/Log.h"

namespace {
size_t liveBytes = 0;

size_t bytesOf(const Texture& texture) {
  return size_t(texture.pixelsWide) * texture.pixelsHigh * 4;
}

// Paths come from data files and from names that a server sends: they never lead out of the folders.
bool staysInside(const std::string& path) {
  return !path.empty() && path[0] != '/' && path.find("..") == std::string::npos;
}

SDL_Surface* placeholder() {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_ARGB8888);
  SDL_FillRect(surface, nullptr, 0x60c8352b);
  const SDL_Rect middle{3, 3, 58, 58};
  SDL_FillRect(surface, &middle, 0x40c8352b);
  return surface;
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

Texture::~Texture() {
  liveBytes -= bytesOf(*this);
  // The renderer takes its textures along when it goes.
  if (texture && Canvas::exists()) SDL_DestroyTexture(texture);
}

TextureStore::TextureStore() {
  IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
}

TextureStore::~TextureStore() = default;

void TextureStore::addFolder(const std::string& folder) {
  m_folders.push_back(folder);
  std::ifstream file(folder + "/sizes.json");
  if (!file) return;
  const auto sizes = nlohmann::json::parse(file, nullptr, false);
  if (!sizes.is_object()) return;
  for (const auto& [path, size] : sizes.items())
    if (size.is_array() && size.size() == 2 && size[0].is_number() && size[1].is_number())
      m_sizes[folder + "/" + path] = {size[0], size[1]};
}

std::string TextureStore::find(const std::string& path) const {
  if (!staysInside(path)) return "";
  struct stat info;
  for (const std::string& folder : m_folders)
    if (const std::string file = folder + "/" + path; stat(file.c_str(), &info) == 0 && S_ISREG(info.st_mode))
      return file;
  return "";
}

SDL_Surface* TextureStore::load(const std::string& path) const {
  const std::string file = find(path);
  // The ending does not tell the kind of picture: some names end oddly.
  if (SDL_Surface* loaded = file.empty() ? nullptr : IMG_Load(file.c_str())) return loaded;
  FwLog("no such picture: " + path);
  return placeholder();
}

// With pixels that can be worked on.
SDL_Surface* TextureStore::loadPixels(const std::string& path) const {
  SDL_Surface* loaded = load(path);
  if (loaded->format->format == SDL_PIXELFORMAT_ARGB8888) return loaded;
  SDL_Surface* surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_ARGB8888, 0);
  SDL_FreeSurface(loaded);
  return surface;
}

Point TextureStore::naturalSize(const std::string& path, const SDL_Surface& surface) const {
  const auto known = m_sizes.find(find(path));
  return known != m_sizes.end() ? known->second : Point{double(surface.w), double(surface.h)};
}

TexturePtr TextureStore::fromSurface(SDL_Surface* surface, double width, double height, bool nearest) {
  auto texture = std::make_shared<Texture>();
  texture->texture = SDL_CreateTextureFromSurface(Canvas::getInstance().renderer(), surface);
  if (!texture->texture) throw GameError(std::string("no picture memory: ") + SDL_GetError());
  SDL_SetTextureBlendMode(texture->texture, SDL_BLENDMODE_BLEND);
  if (nearest) SDL_SetTextureScaleMode(texture->texture, SDL_ScaleModeNearest);
  texture->pixelsWide = surface->w, texture->pixelsHigh = surface->h;
  texture->width = width, texture->height = height;
  liveBytes += bytesOf(*texture);
  SDL_FreeSurface(surface);
  return texture;
}

TexturePtr TextureStore::keep(const std::string& key, const TexturePtr& texture) {
  m_textures[key] = texture;
  m_recent.push_back(texture);
  m_recentBytes += bytesOf(*texture);
  while (m_recentBytes > kRecentBytes && m_recent.size() > 1) {
    m_recentBytes -= bytesOf(*m_recent.front());
    m_recent.pop_front();
  }
  return texture;
}

Point TextureStore::sizeOf(const std::string& path) {
  if (const auto known = m_sizes.find(find(path)); known != m_sizes.end()) return known->second;
  const TexturePtr texture = get(path);
  return {texture->width, texture->height};
}

TexturePtr TextureStore::get(const std::string& path, TextureLook look) {
  const std::string key = (look.gray ? "gray|" : look.nearest ? "near|" : "|") + path;
  if (TexturePtr known = m_textures[key].lock()) return known;
  SDL_Surface* surface = look.gray ? loadPixels(path) : load(path);
  if (look.gray) makeGray(*surface);
  const Point size = naturalSize(path, *surface);
  return keep(key, fromSurface(surface, size.x, size.y, look.nearest));
}

TexturePtr TextureStore::clipped(const std::string& path, const std::string& shape) {
  const std::string key = shape + "|" + path;
  if (TexturePtr known = m_textures[key].lock()) return known;
  SDL_Surface* surface = loadPixels(path);
  SDL_Surface* mask = loadPixels(shape);
  eachPixel(*surface, [&](int x, int y, Uint32 p) {
    const int row = y * mask->h / surface->h, column = x * mask->w / surface->w;
    const Uint32 m = reinterpret_cast<Uint32*>(static_cast<char*>(mask->pixels) + row * mask->pitch)[column];
    return (p & 0xffffff) | ((p >> 24) * (m >> 24) / 255) << 24;
  });
  SDL_FreeSurface(mask);
  const Point size = naturalSize(path, *surface);
  return keep(key, fromSurface(surface, size.x, size.y));
}

size_t TextureStore::bytes() {
  return liveBytes;
}
