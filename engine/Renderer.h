#pragma once

#include <SDL.h>

#include <memory>
#include <vector>

#include "engine/Surface.h"

// What a renderer keeps of a texture: it is on the graphics chip, or in memory for the Rasteriser.
struct RendererTexture {
  virtual ~RendererTexture() = default;
  // Uploads at most about `bytesLeft` bytes to the chip and subtracts them. Returns true once all is
  // uploaded.
  virtual bool upload(size_t& /*bytesLeft*/) { return true; }

  bool isOpaque = false;
  // For drawing a square picture small: a copy of half its size, which may have a mipmap too.
  std::unique_ptr<RendererTexture> mipmap;
  int side = 0;
  const long serial = ++lastSerial;  // unique, unlike the address, which a later texture may get

 private:
  inline static long lastSerial = 0;
};

// The triangles of one frame, from back to front.
struct Triangles {
  struct Batch {
    const RendererTexture* texture;  // nullptr for plain colour
    long serial;                     // the texture's; still valid after the texture is deleted
    SDL_Rect clip;
    int firstIndex, indices;
  };
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  std::vector<Batch> batches;
  bool coversAll = false;  // the background is not visible anywhere

  void clear() { vertices.clear(), indices.clear(), batches.clear(), coversAll = false; }
};

// Turns triangles into what a window shows. Only the engine and tests include this.
class Renderer {
 public:
  static constexpr SDL_Color kBackground{14, 70, 54, 255};

  virtual ~Renderer() = default;
  // In pixels. A television may give another size than the one asked for.
  virtual SDL_Point size() const = 0;
  // The surface's colours must be multiplied by alpha. Throws GameError when memory is short.
  virtual std::unique_ptr<RendererTexture> createTexture(Surface surface, bool nearest) = 0;
  // Outside `changed` the frame looks like the one before.
  virtual void draw(const Triangles& frame, const SDL_Rect& changed) = 0;
  virtual void show() = 0;
  // Returns what was drawn last, or nullptr when it cannot be read.
  virtual Surface photograph() = 0;
};

// Returns nullptr if the machine has no graphics chip. One that the processor emulates is used only if
// SDL_RENDER_DRIVER is set.
std::unique_ptr<Renderer> makeGraphicsChip(SDL_Window* window);
std::unique_ptr<Renderer> makeRasteriser(SDL_Window* window);
