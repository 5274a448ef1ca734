#include "Brush.h"

#include <cairo-ft.h>
#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <vector>

namespace {

constexpr double kPi = 3.14159265358979;

cairo_font_face_t* openFont(const char* families) {
  FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(families));
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  FcPattern* found = FcFontMatch(nullptr, wanted, &result);
  if (!found) throw std::runtime_error(std::string("no font for ") + families);
  cairo_font_face_t* face = cairo_ft_font_face_create_for_pattern(found);
  FcPatternDestroy(found);
  FcPatternDestroy(wanted);
  return face;
}

cairo_font_face_t* fontOf(Script script) {
  static cairo_font_face_t* const plain = openFont("Noto Sans CJK SC:bold");
  static cairo_font_face_t* const brush = openFont("AR PL UKai CN,Noto Sans CJK SC");
  return script == Script::kBrush ? brush : plain;
}

std::vector<std::string> lettersOf(const std::string& text) {
  std::vector<std::string> letters;
  for (char c : text) {
    const bool continues = (c & 0xC0) == 0x80;
    if (!continues) letters.emplace_back();
    letters.back() += c;
  }
  return letters;
}

// Replaces each value by the mean of the 2 * reach + 1 values around it. Neighbours are `step` bytes apart.
void blurLine(unsigned char* line, int count, int step, int reach, std::vector<unsigned char>& copy) {
  for (int i = 0; i < count; ++i) copy[i] = line[i * step];
  const int span = 2 * reach + 1;
  int sum = 0;
  for (int i = 0; i < std::min(reach, count); ++i) sum += copy[i];
  for (int i = 0; i < count; ++i) {
    if (i + reach < count) sum += copy[i + reach];
    if (i - reach - 1 >= 0) sum -= copy[i - reach - 1];
    line[i * step] = static_cast<unsigned char>(sum / span);
  }
}

// Three running means come close to a bell curve.
void blurMask(cairo_surface_t* mask, double pixels) {
  const int reach = static_cast<int>(std::lround(pixels * 0.5));
  if (reach < 1) return;
  cairo_surface_flush(mask);
  unsigned char* data = cairo_image_surface_get_data(mask);
  const int width = cairo_image_surface_get_width(mask);
  const int height = cairo_image_surface_get_height(mask);
  const int stride = cairo_image_surface_get_stride(mask);
  std::vector<unsigned char> copy(std::max(width, height));
  for (int pass = 0; pass < 3; ++pass) {
    for (int y = 0; y < height; ++y) blurLine(data + y * stride, width, 1, reach, copy);
    for (int x = 0; x < width; ++x) blurLine(data + x, height, stride, reach, copy);
  }
  cairo_surface_mark_dirty(mask);
}

int pixels(double units) {
  return std::max(1, static_cast<int>(std::ceil(units * kPixelsPerUnit - 0.01)));
}

}  // namespace

Fill::Fill(Colour c) : m_pattern(cairo_pattern_create_rgba(c.r, c.g, c.b, c.a), cairo_pattern_destroy) {}

Fill::Fill(cairo_pattern_t* pattern, std::initializer_list<Colour> colours)
    : m_pattern(pattern, cairo_pattern_destroy) {
  double at = 0;
  for (const Colour& c : colours) {
    cairo_pattern_add_color_stop_rgba(pattern, at, c.r, c.g, c.b, c.a);
    at += 1.0 / std::max<size_t>(1, colours.size() - 1);
  }
}

Fill Fill::down(double top, double bottom, std::initializer_list<Colour> colours) {
  return {cairo_pattern_create_linear(0, top, 0, bottom), colours};
}

Fill Fill::across(double left, double right, std::initializer_list<Colour> colours) {
  return {cairo_pattern_create_linear(left, 0, right, 0), colours};
}

Fill Fill::outwards(double x, double y, double radius, std::initializer_list<Colour> colours) {
  return {cairo_pattern_create_radial(x, y, 0, x, y, radius), colours};
}

Brush::Brush(Size size)
    : w(size.w),
      h(size.h),
      m_surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, pixels(size.w), pixels(size.h)),
                cairo_surface_destroy),
      m_cr(cairo_create(m_surface.get()), cairo_destroy) {
  cairo_scale(cr(), pixels(size.w) / size.w, pixels(size.h) / size.h);
  cairo_set_line_join(cr(), CAIRO_LINE_JOIN_ROUND);
  cairo_set_line_cap(cr(), CAIRO_LINE_CAP_ROUND);
}

void Brush::rect(Box b) {
  cairo_rectangle(cr(), b.x, b.y, b.w, b.h);
}

void Brush::round(Box b, double radius) {
  const double r = std::min({radius, b.w / 2, b.h / 2});
  cairo_new_sub_path(cr());
  cairo_arc(cr(), b.right() - r, b.y + r, r, -kPi / 2, 0);
  cairo_arc(cr(), b.right() - r, b.bottom() - r, r, 0, kPi / 2);
  cairo_arc(cr(), b.x + r, b.bottom() - r, r, kPi / 2, kPi);
  cairo_arc(cr(), b.x + r, b.y + r, r, kPi, 3 * kPi / 2);
  cairo_close_path(cr());
}

void Brush::circle(double x, double y, double radius) {
  cairo_new_sub_path(cr());
  cairo_arc(cr(), x, y, radius, 0, 2 * kPi);
  cairo_close_path(cr());
}

void Brush::ellipse(double x, double y, double rx, double ry) {
  cairo_save(cr());
  cairo_translate(cr(), x, y);
  cairo_scale(cr(), rx, ry);
  circle(0, 0, 1);
  cairo_restore(cr());
}

void Brush::polygon(std::initializer_list<std::pair<double, double>> points) {
  cairo_new_sub_path(cr());
  for (const auto& [x, y] : points) cairo_line_to(cr(), x, y);
  cairo_close_path(cr());
}

void Brush::star(double x, double y, double outer, double inner, int points, double turn) {
  cairo_new_sub_path(cr());
  for (int i = 0; i < 2 * points; ++i) {
    const double angle = turn * kPi / 180 - kPi / 2 + i * kPi / points;
    const double r = i % 2 ? inner : outer;
    cairo_line_to(cr(), x + r * std::cos(angle), y + r * std::sin(angle));
  }
  cairo_close_path(cr());
}

void Brush::line(double x1, double y1, double x2, double y2) {
  cairo_move_to(cr(), x1, y1);
  cairo_line_to(cr(), x2, y2);
}

void Brush::curve(double x1, double y1, double cx1, double cy1, double cx2, double cy2, double x2,
                  double y2) {
  cairo_move_to(cr(), x1, y1);
  cairo_curve_to(cr(), cx1, cy1, cx2, cy2, x2, y2);
}

void Brush::fillKeep(const Fill& fill) {
  cairo_set_source(cr(), fill.pattern());
  cairo_fill_preserve(cr());
}

void Brush::fill(const Fill& f) {
  fillKeep(f);
  cairo_new_path(cr());
}

void Brush::strokeKeep(const Fill& fill, double width) {
  cairo_set_source(cr(), fill.pattern());
  cairo_set_line_width(cr(), width);
  cairo_stroke_preserve(cr());
}

void Brush::stroke(const Fill& fill, double width) {
  strokeKeep(fill, width);
  cairo_new_path(cr());
}

void Brush::paint(const Fill& fill) {
  cairo_set_source(cr(), fill.pattern());
  cairo_paint(cr());
}

void Brush::inside(const std::function<void()>& path, const std::function<void()>& draw) {
  cairo_save(cr());
  path();
  cairo_clip(cr());
  draw();
  cairo_restore(cr());
}

void Brush::turned(double x, double y, double degrees, const std::function<void()>& draw) {
  cairo_save(cr());
  cairo_translate(cr(), x, y);
  cairo_rotate(cr(), degrees * kPi / 180);
  cairo_translate(cr(), -x, -y);
  draw();
  cairo_restore(cr());
}

void Brush::scaled(double x, double y, double sx, double sy, const std::function<void()>& draw) {
  cairo_save(cr());
  cairo_translate(cr(), x, y);
  cairo_scale(cr(), sx, sy);
  cairo_translate(cr(), -x, -y);
  draw();
  cairo_restore(cr());
}

std::shared_ptr<cairo_pattern_t> Brush::group(const std::function<void()>& draw) {
  cairo_save(cr());
  cairo_push_group(cr());
  draw();
  std::shared_ptr<cairo_pattern_t> drawn(cairo_pop_group(cr()), cairo_pattern_destroy);
  cairo_restore(cr());
  return drawn;
}

void Brush::faded(double alpha, const std::function<void()>& draw) {
  const auto drawn = group(draw);
  cairo_set_source(cr(), drawn.get());
  cairo_paint_with_alpha(cr(), alpha);
}

void Brush::mirrored(const std::function<void()>& draw) {
  for (int side : {1, -1}) scaled(0, 0, side, 1, draw);
}

void Brush::castBlur(cairo_pattern_t* drawn, double blur, double drop, const Fill& fill, int times) {
  const int width = cairo_image_surface_get_width(surface());
  const int height = cairo_image_surface_get_height(surface());
  Surface mask(cairo_image_surface_create(CAIRO_FORMAT_A8, width, height), cairo_surface_destroy);
  cairo_matrix_t matrix;
  cairo_get_matrix(cr(), &matrix);
  cairo_t* onMask = cairo_create(mask.get());
  cairo_set_matrix(onMask, &matrix);
  cairo_set_source(onMask, drawn);
  cairo_paint(onMask);
  cairo_destroy(onMask);
  blurMask(mask.get(), blur * kPixelsPerUnit);

  cairo_save(cr());
  cairo_set_source(cr(), fill.pattern());
  cairo_identity_matrix(cr());
  for (int i = 0; i < times; ++i) cairo_mask_surface(cr(), mask.get(), 0, drop * kPixelsPerUnit);
  cairo_restore(cr());
}

void Brush::raised(double blur, double drop, Colour shadow, const std::function<void()>& draw) {
  const auto drawn = group(draw);
  castBlur(drawn.get(), blur, drop, shadow, 1);
  cairo_set_source(cr(), drawn.get());
  cairo_paint(cr());
}

void Brush::glowing(double blur, Colour glow, const std::function<void()>& draw) {
  const auto drawn = group(draw);
  castBlur(drawn.get(), blur, 0, glow, 2);
  cairo_set_source(cr(), drawn.get());
  cairo_paint(cr());
}

void Brush::grain(int strength) {
  cairo_surface_flush(surface());
  unsigned char* data = cairo_image_surface_get_data(surface());
  const int stride = cairo_image_surface_get_stride(surface());
  uint32_t random = 1;
  for (int y = 0; y < cairo_image_surface_get_height(surface()); ++y) {
    unsigned char* pixel = data + size_t(y) * stride;
    for (int x = 0; x < cairo_image_surface_get_width(surface()); ++x, pixel += 4) {
      random = random * 1664525 + 1013904223;
      const int change = int(random >> 24) % (2 * strength + 1) - strength;
      for (int c = 0; c < 3; ++c)
        pixel[c] = static_cast<unsigned char>(std::clamp(pixel[c] + change, 0, int(pixel[3])));
    }
  }
  cairo_surface_mark_dirty(surface());
}

double Brush::widthOf(const std::string& text, double size, const Lettering& look) {
  cairo_set_font_face(cr(), fontOf(look.script));
  cairo_set_font_size(cr(), size);
  double width = 0;
  for (const std::string& letter : lettersOf(text)) {
    cairo_text_extents_t extents;
    cairo_text_extents(cr(), letter.c_str(), &extents);
    width += extents.x_advance + look.spacing * size;
  }
  return width - look.spacing * size;
}

void Brush::letterPath(const std::string& text, double x, double y, double size, const Lettering& look) {
  cairo_new_path(cr());
  double left = x - widthOf(text, size, look) / 2;
  // The middle of a Chinese character or a digit is this far above the base line.
  const double base = y + size * (look.script == Script::kBrush ? 0.345 : 0.378);
  for (const std::string& letter : lettersOf(text)) {
    cairo_text_extents_t extents;
    cairo_text_extents(cr(), letter.c_str(), &extents);
    cairo_move_to(cr(), left, base);
    cairo_text_path(cr(), letter.c_str());
    left += extents.x_advance + look.spacing * size;
  }
}

void Brush::words(const std::string& text, double x, double y, double size, const Lettering& look,
                  double greatestWidth) {
  cairo_font_options_t* options = cairo_font_options_create();
  cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
  cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
  cairo_set_font_options(cr(), options);
  cairo_font_options_destroy(options);

  const double wide = widthOf(text, size, look) + 2 * look.edgeWidth;
  if (greatestWidth > 0 && wide > greatestWidth) size *= greatestWidth / wide;
  const auto draw = [&] {
    letterPath(text, x, y, size, look);
    // A wide stroke leaves holes in tight curves, which narrower ones fill.
    if (look.edgeWidth > 0)
      for (const double part : {1.0, 0.75, 0.5, 0.25})
        strokeKeep(look.edge, look.weight * size + 2 * look.edgeWidth * part);
    if (look.weight > 0) strokeKeep(look.fill, look.weight * size);
    fill(look.fill);
  };
  if (look.shadow.a > 0) {
    raised(look.blur, look.drop, look.shadow, draw);
  } else {
    draw();
  }
}
