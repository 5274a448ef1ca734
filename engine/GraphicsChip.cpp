#include "engine/Canvas.h"
#include "engine/Log.h"
#include "engine/Renderer.h"

namespace {
struct ChipPixels : Pixels {
  SDL_Texture* texture = nullptr;
  // The renderer takes its textures along when it goes.
  ~ChipPixels() override {
    if (texture && Canvas::exists()) SDL_DestroyTexture(texture);
  }
};

class GraphicsChip : public Renderer {
 public:
  explicit GraphicsChip(SDL_Renderer* renderer) : m_renderer(renderer) {}
  ~GraphicsChip() override { SDL_DestroyRenderer(m_renderer); }

  SDL_Point size() const override {
    SDL_Point size{};
    SDL_GetRendererOutputSize(m_renderer, &size.x, &size.y);
    return size;
  }

  std::unique_ptr<Pixels> take(Surface surface, bool nearest) override {
    auto pixels = std::make_unique<ChipPixels>();
    pixels->texture = SDL_CreateTextureFromSurface(m_renderer, surface.get());
    if (!pixels->texture) throw GameError(std::string("no picture memory: ") + SDL_GetError());
    SDL_SetTextureBlendMode(pixels->texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(pixels->texture, nearest ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    return pixels;
  }

  void draw(const Triangles& frame) override {
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_SetRenderDrawColor(m_renderer, kFelt.r, kFelt.g, kFelt.b, kFelt.a);
    SDL_RenderClear(m_renderer);
    SDL_SetRenderDrawBlendMode(m_renderer, SDL_BLENDMODE_BLEND);
    for (const Triangles::Batch& batch : frame.batches) {
      SDL_RenderSetClipRect(m_renderer, &batch.clip);
      const auto* picture = static_cast<const ChipPixels*>(batch.picture);
      SDL_RenderGeometry(m_renderer, picture ? picture->texture : nullptr, frame.vertices.data(),
                         int(frame.vertices.size()), frame.indices.data() + batch.firstIndex, batch.indices);
    }
    SDL_RenderSetClipRect(m_renderer, nullptr);
  }

  void show() override { SDL_RenderPresent(m_renderer); }

  Surface photograph() override {
    Surface photo(SDL_CreateRGBSurfaceWithFormat(0, size().x, size().y, 32, SDL_PIXELFORMAT_ARGB8888));
    const bool read = photo && SDL_RenderReadPixels(m_renderer, nullptr, SDL_PIXELFORMAT_ARGB8888,
                                                    photo->pixels, photo->pitch) == 0;
    return read ? std::move(photo) : nullptr;
  }

 private:
  SDL_Renderer* m_renderer;
};
}  // namespace

std::unique_ptr<Renderer> makeGraphicsChip(SDL_Window* window) {
  SDL_Renderer* renderer =
      SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC);
  return renderer ? std::make_unique<GraphicsChip>(renderer) : nullptr;
}
