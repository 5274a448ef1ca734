#pragma once

#include <functional>
#include <memory>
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

// Collects one frame's triangles and passes them to the renderer in as few batches as their order allows.
// Anything under an opaque picture that fills the screen is left out. The functions' `matrix` turns the given
// points into pixels of the canvas. The canvas keeps its size when the window changes.
class Canvas : public Single<Canvas> {
 public:
  struct Vertex {
    Point at;
    Point picture;  // the place in the picture, in layout units
    Tint tint;
  };

  enum class DisplayMode { Nowhere, InWindow, OnWholeScreen };

  // The canvas gets this size or, with OnWholeScreen, the screen's. Throws GameError if it cannot draw.
  Canvas(const std::string& title, int width, int height, DisplayMode mode);
  ~Canvas();

  int width() const { return m_width; }
  int height() const { return m_height; }
  Renderer& renderer() const { return *m_renderer; }

  static bool hasDisplay();
  // Switches from a window to the whole screen, or back.
  void toggleWholeScreen();
  // Fits the canvas into the window. To be called when the window has changed its size or has been uncovered.
  void followWindow();
  double zoom() const { return m_toWindow.a; }  // window pixels per pixel of the canvas
  Point fromWindow(Point pixel) const { return m_toWindow.applyInverse(pixel); }

  // Starts a frame. With `skipMissing`, missing pictures are left out; without it, the frame waits for them.
  void begin(bool skipMissing = false);
  bool isComplete() const { return m_isComplete; }
  // Whether all pictures that `draw` would show are there. Nothing is drawn.
  bool hasPicturesFor(const std::function<void()>& draw);
  // Whether this frame lacked any picture, even a covered one, or one that only hasPicturesFor() looked for.
  bool hasMissingPictures() const { return m_hasMissingPictures; }

  void picture(const Texture& texture, const Rect& source, const Matrix& matrix, double width, double height,
               const Tint& tint);
  void ninePatch(const Texture& texture, const Rect& source, const NinePatch& borders, const Matrix& matrix,
                 double width, double height, const Tint& tint);
  void mesh(const Texture* texture, const std::vector<Vertex>& vertices, const std::vector<int>& indices,
            const Matrix& matrix);
  void rectangle(const Matrix& matrix, double width, double height, const Tint& color);

  // Nothing is drawn outside the rectangle (in pixels) until popClip(). Nested clips are intersected.
  void pushClip(const Rect& pixels);
  void popClip();

  // Shows the frame, unless it is incomplete or looks like the one on the screen.
  void present();
  // Passes all of the frame to the renderer; show() brings it to the screen.
  void submit();
  void show();
  bool save(const std::string& file);

  size_t batches() const;

 private:
  void openWindow(const std::string& title, int width, int height, DisplayMode mode);
  bool findTexture(const Texture* texture, const RendererTexture*& uploaded);
  void addToBatch(const RendererTexture* uploaded, const Rect& clip, int indices);
  void addQuad(const Matrix& toWindow, const Rect& place, const Rect& ofPicture, const Tint& tint);
  void addBars();
  void quad(const Matrix& matrix, const Rect& place, const Rect& source, const Texture* texture,
            const Tint& tint);

  SDL_Window* m_window = nullptr;
  int m_windowWidth = 0, m_windowHeight = 0;  // of the window when it does not fill the screen
  std::unique_ptr<Renderer> m_renderer;
  int m_width, m_height;
  Matrix m_toWindow;
  bool m_skipMissing = false, m_isTrial = false, m_isComplete = true, m_hasMissingPictures = false;
  std::unique_ptr<Triangles> m_frame;
  std::unique_ptr<Triangles> m_onScreen;  // the last frame shown; nullptr when the screen may differ from it
  std::vector<Rect> m_clips;
};
