#include "engine/Canvas.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <cmath>

#include "engine/FrameClock.h"
#include "engine/Log.h"
#include "engine/Renderer.h"

namespace {
SDL_Color toColor(const Tint& tint) {
  const auto channel = [](float v) { return Uint8(std::clamp(v, 0.f, 1.f) * 255.f + .5f); };
  return {channel(tint.r), channel(tint.g), channel(tint.b), channel(tint.a)};
}

// One point outside its picture, and SDL would draw nothing of the frame.
SDL_FPoint onPicture(double u, double v) {
  return {float(std::clamp(u, 0., 1.)), float(std::clamp(v, 0., 1.))};
}

SDL_Rect wholePixels(const Rect& rect) {
  const int left = int(std::floor(rect.x)), top = int(std::floor(rect.y));
  return {left, top, int(std::ceil(rect.x + rect.w)) - left, int(std::ceil(rect.y + rect.h)) - top};
}
}  // namespace

Canvas::Canvas(const std::string& title, int width, int height, bool headless)
    : m_frame(std::make_unique<Triangles>()) {
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw GameError(std::string("no display: ") + SDL_GetError());
  const std::string driver = SDL_GetCurrentVideoDriver();
  if (!headless && (driver == "offscreen" || driver == "dummy")) FwLog("no display: the game runs unseen");
  const Uint32 flags = headless ? SDL_WINDOW_HIDDEN : SDL_WINDOW_SHOWN;
  m_window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (!m_window) throw GameError(std::string("no window: ") + SDL_GetError());
  if (!headless) m_renderer = makeGraphicsChip(m_window);
  if (!m_renderer) m_renderer = makeRasteriser(m_window);
  m_width = m_renderer->size().x, m_height = m_renderer->size().y;
  SDL_ShowCursor(headless ? SDL_DISABLE : SDL_ENABLE);
  if (headless) return;
  // The first picture takes a moment to load.
  submit();
  show();
}

Canvas::~Canvas() {
  m_renderer.reset();
  if (m_window) SDL_DestroyWindow(m_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Canvas::begin(bool watched) {
  m_watched = watched;
  m_frame->clear();
  m_clips.assign(1, {0, 0, double(m_width), double(m_height)});
}

void Canvas::pushClip(const Rect& pixels) {
  m_clips.push_back(m_clips.back().intersection(pixels));
}

void Canvas::popClip() {
  m_clips.pop_back();
}

void Canvas::prepare(const Texture* texture, int indices) {
  const SDL_Rect clip = wholePixels(m_clips.back());
  Pixels* picture = texture ? texture->pixels.get() : nullptr;
  if (picture) picture->shownAt = FrameClock::getInstance().now();
  if (!m_frame->batches.empty()) {
    Triangles::Batch& last = m_frame->batches.back();
    if (last.picture == picture && SDL_RectEquals(&last.clip, &clip)) {
      last.indices += indices;
      return;
    }
  }
  m_frame->batches.push_back({picture, clip, int(m_frame->indices.size()), indices});
}

void Canvas::quad(const Matrix& matrix, const Rect& place, const Rect& source, const Texture* texture,
                  const Tint& tint) {
  const Rect seen = m_clips.back().intersection(matrix.around(place));
  if (seen.empty()) return;
  const SDL_Color color = toColor(tint);
  const bool upright = matrix.b == 0 && matrix.c == 0 && matrix.a > 0 && matrix.d > 0;
  const bool opaque = color.a == 255 && (!texture || texture->pixels->opaque);
  if (upright && opaque && seen.w > m_width - .5 && seen.h > m_height - .5) {
    m_frame->clear();
    m_frame->coversAll = true;
  }
  prepare(texture, 6);
  const int first = int(m_frame->vertices.size());
  const double u = texture ? 1 / texture->width : 0, v = texture ? 1 / texture->height : 0;
  const auto corner = [&](double right, double down) {
    Point at = matrix({place.x + right * place.w, place.y + down * place.h});
    // On whole pixels texts are sharp and neighbours meet.
    if (upright) at = {std::round(at.x), std::round(at.y)};
    m_frame->vertices.push_back(
        {{float(at.x), float(at.y)},
         color,
         onPicture((source.x + right * source.w) * u, (source.y + down * source.h) * v)});
  };
  corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1);
  for (int i : {0, 1, 2, 0, 2, 3}) m_frame->indices.push_back(first + i);
}

void Canvas::picture(const Texture& texture, const Rect& source, const Matrix& matrix, double width,
                     double height, const Tint& tint) {
  quad(matrix, {0, 0, width, height}, source, &texture, tint);
}

void Canvas::rectangle(const Matrix& matrix, double width, double height, const Tint& color) {
  quad(matrix, {0, 0, width, height}, {}, nullptr, color);
}

void Canvas::ninePatch(const Texture& texture, const Rect& source, const NinePatch& borders,
                       const Matrix& matrix, double width, double height, const Tint& tint) {
  const double across[4] = {0, borders.left, std::max(borders.left, width - borders.right), width};
  const double down[4] = {0, borders.top, std::max(borders.top, height - borders.bottom), height};
  // A picture may be smaller than its borders.
  const double u[4] = {0, std::min(borders.left, source.w), std::max(0., source.w - borders.right), source.w};
  const double v[4] = {0, std::min(borders.top, source.h), std::max(0., source.h - borders.bottom), source.h};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      const Rect place{across[column], down[row], across[column + 1] - across[column],
                       down[row + 1] - down[row]};
      if (place.empty()) continue;
      quad(matrix, place,
           {source.x + u[column], source.y + v[row], u[column + 1] - u[column], v[row + 1] - v[row]},
           &texture, tint);
    }
}

void Canvas::mesh(const Texture* texture, const std::vector<Vertex>& vertices,
                  const std::vector<int>& indices, const Matrix& matrix) {
  if (indices.empty()) return;
  const int first = int(m_frame->vertices.size()), count = int(vertices.size());
  if (std::any_of(indices.begin(), indices.end(), [&](int i) { return i < 0 || i >= count; })) return;
  prepare(texture, int(indices.size()));
  const double u = texture ? 1 / texture->width : 0, v = texture ? 1 / texture->height : 0;
  for (const Vertex& vertex : vertices) {
    const Point at = matrix(vertex.at);
    m_frame->vertices.push_back({{float(at.x), float(at.y)},
                                 toColor(vertex.tint),
                                 onPicture(vertex.picture.x * u, vertex.picture.y * v)});
  }
  for (int i : indices) m_frame->indices.push_back(first + i);
}

void Canvas::submit() {
  m_renderer->draw(*m_frame);
}

void Canvas::show() {
  m_renderer->show();
}

bool Canvas::save(const std::string& file) {
  const Surface photo = m_renderer->photograph();
  const bool saved = photo && IMG_SavePNG(photo.get(), file.c_str()) == 0;
  if (!saved) FwLog("no picture of the screen in " + file + ": " + SDL_GetError());
  return saved;
}

size_t Canvas::batches() const {
  return m_frame->batches.size();
}
