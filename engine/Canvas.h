#pragma once

#include <string>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Texture.h"

class Renderer;
struct SDL_Window;
struct Triangles;

// The borders of a picture that keep their size while the rest stretches, in layout units.
struct NinePatch {
  double left = 0, right = 0, top = 0, bottom = 0;
};

// What is drawn in one frame: triangles with pictures on them, gathered and handed over in as few pieces as
// their order allows; what an opaque picture hides by filling the screen is left out. Points are in the space
// of the given matrix, which leads to pixels.
class Canvas : public Single<Canvas> {
 public:
  struct Vertex {
    Point at;
    Point picture;  // in layout units of the picture
    Tint tint;
  };

  // A window of this size, or none when headless. Throws GameError when the machine cannot draw.
  Canvas(const std::string& title, int width, int height, bool headless);
  ~Canvas();

  int width() const { return m_width; }
  int height() const { return m_height; }
  Renderer& renderer() const { return *m_renderer; }

  // A frame that somebody watches goes on without a sheet that is still being decoded; others wait for it.
  void begin(bool watched = false);
  bool watched() const { return m_watched; }
  void picture(const Texture& texture, const Rect& source, const Matrix& matrix, double width, double height,
               const Tint& tint);
  void ninePatch(const Texture& texture, const Rect& source, const NinePatch& borders, const Matrix& matrix,
                 double width, double height, const Tint& tint);
  void mesh(const Texture* texture, const std::vector<Vertex>& vertices, const std::vector<int>& indices,
            const Matrix& matrix);
  void rectangle(const Matrix& matrix, double width, double height, const Tint& color);

  // Nothing is drawn outside the rectangle (in pixels) until it is popped. Clips inside clips narrow.
  void pushClip(const Rect& pixels);
  void popClip();

  // Hands the frame to the renderer; show() brings it to the screen.
  void submit();
  void show();
  bool save(const std::string& file);

  size_t batches() const;

 private:
  void prepare(const Texture* texture, int indices);
  void quad(const Matrix& matrix, const Rect& place, const Rect& source, const Texture* texture,
            const Tint& tint);

  SDL_Window* m_window = nullptr;
  std::unique_ptr<Renderer> m_renderer;
  int m_width, m_height;
  bool m_watched = false;
  std::unique_ptr<Triangles> m_frame;
  std::vector<Rect> m_clips;
};
