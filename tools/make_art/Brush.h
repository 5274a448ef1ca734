// Draws one picture. All lengths are layout units, of 1.5 pixels each.
#pragma once
#include <cairo.h>

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>

#include "Colours.h"

struct Size {
  double w = 0, h = 0;
  bool operator==(const Size&) const = default;
};

struct Box {
  double x = 0, y = 0, w = 0, h = 0;

  double cx() const { return x + w / 2; }
  double cy() const { return y + h / 2; }
  double right() const { return x + w; }
  double bottom() const { return y + h; }
  Box inset(double by) const { return inset(by, by); }
  Box inset(double dx, double dy) const { return {x + dx, y + dy, w - 2 * dx, h - 2 * dy}; }
  Box moved(double dx, double dy) const { return {x + dx, y + dy, w, h}; }
};

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

// What a shape is filled with: a colour or a gradient.
class Fill {
 public:
  Fill(Colour colour);
  // Evenly spaced colours: from one height to another, from one side to the other, or outwards from a point.
  static Fill down(double top, double bottom, std::initializer_list<Colour> colours);
  static Fill across(double left, double right, std::initializer_list<Colour> colours);
  static Fill outwards(double x, double y, double radius, std::initializer_list<Colour> colours);

  cairo_pattern_t* pattern() const { return m_pattern.get(); }

 private:
  Fill(cairo_pattern_t* pattern, std::initializer_list<Colour> colours);
  std::shared_ptr<cairo_pattern_t> m_pattern;
};

enum class Script { kPlain, kBrush };

struct Lettering {
  Fill fill = kCream;
  Script script = Script::kPlain;
  double weight = 0;     // added to the strokes, as a share of the size
  Colour edge = kClear;  // an outline around the letters
  double edgeWidth = 0;  // in units
  Colour shadow = kClear;
  double drop = 2, blur = 3;
  double spacing = 0;  // between letters, as a share of the size
};

class Brush {
 public:
  explicit Brush(Size size);

  const double w, h;
  Box box() const { return {0, 0, w, h}; }
  cairo_t* cr() const { return m_cr.get(); }
  cairo_surface_t* surface() const { return m_surface.get(); }
  Surface release() { return std::move(m_surface); }  // the finished picture

  // Shapes are added to the path that the next fill or stroke draws.
  void rect(Box b);
  void round(Box b, double radius);
  void circle(double x, double y, double radius);
  void ellipse(double x, double y, double rx, double ry);
  void polygon(std::initializer_list<std::pair<double, double>> points);
  void star(double x, double y, double outer, double inner, int points, double turn = 0);
  void line(double x1, double y1, double x2, double y2);
  void curve(double x1, double y1, double cx1, double cy1, double cx2, double cy2, double x2, double y2);

  void fill(const Fill& fill);
  void fillKeep(const Fill& fill);
  void stroke(const Fill& fill, double width);
  void strokeKeep(const Fill& fill, double width);
  void paint(const Fill& fill);

  // Run `draw` clipped to a shape, turned, scaled or faded.
  void inside(const std::function<void()>& path, const std::function<void()>& draw);
  void turned(double x, double y, double degrees, const std::function<void()>& draw);
  void scaled(double x, double y, double sx, double sy, const std::function<void()>& draw);
  void faded(double alpha, const std::function<void()>& draw);
  // Runs `draw` twice: as it is, and mirrored at x = 0.
  void mirrored(const std::function<void()>& draw);

  // Run `draw`, with a soft shadow below or a glow around what it draws.
  void raised(double blur, double drop, Colour shadow, const std::function<void()>& draw);
  void glowing(double blur, Colour glow, const std::function<void()>& draw);

  // Adds a little noise, so that dark gradients show no steps on a large screen.
  void grain(int strength);

  // Writes a text centred on a point, smaller if it would be wider than `greatestWidth` (0: no limit).
  void words(const std::string& text, double x, double y, double size, const Lettering& look = {},
             double greatestWidth = 0);
  double widthOf(const std::string& text, double size, const Lettering& look = {});

 private:
  std::shared_ptr<cairo_pattern_t> group(const std::function<void()>& draw);
  void castBlur(cairo_pattern_t* drawn, double blur, double drop, const Fill& fill, int times);
  void letterPath(const std::string& text, double x, double y, double size, const Lettering& look);

  Surface m_surface;
  std::unique_ptr<cairo_t, decltype(&cairo_destroy)> m_cr;
};

inline constexpr double kPixelsPerUnit = 1.5;
