#include "Scenes.h"

#include <cmath>
#include <tuple>

#include "Ornaments.h"

namespace {

// A line of hills across the picture, with mist at its foot.
void hills(Brush& b, double height, double rise, double phase, Colour colour, Colour mist) {
  cairo_t* cr = b.cr();
  cairo_move_to(cr, 0, b.h);
  for (double x = 0; x <= b.w + 8; x += 8) {
    const double u = x / b.w * 6.283;
    const double wave = std::sin(u * 1.3 + phase) * 0.5 + std::sin(u * 2.7 + phase * 2.1) * 0.3 +
                        std::pow(std::abs(std::sin(u * 1.9 + phase * 0.7)), 3) * 0.75;
    cairo_line_to(cr, x, b.h * height - wave * b.h * rise);
  }
  cairo_line_to(cr, b.w, b.h);
  cairo_close_path(cr);
  b.fill(Fill::down(b.h * (height - rise), b.h * (height + 0.2), {colour, colour.mix(mist, 0.6), mist}));
}

// Soft at every edge.
void mist(Brush& b, double x, double y, double rx, double ry, Colour colour) {
  b.scaled(x, y, 1, ry / rx, [&] { glow(b, x, y, rx, colour, colour.a); });
}

// Long banks with a rise in the middle, thin enough that none has a border.
void softCloud(Brush& b, double x, double y, double width, double strength) {
  const Colour colour{0xDDF7EA, strength};
  for (const auto& [dx, dy, rx, ry] :
       {std::tuple{-0.2, 0.03, 0.62, 0.1}, {0.25, 0.0, 0.55, 0.11}, {0.02, -0.05, 0.42, 0.17}})
    mist(b, x + dx * width, y + dy * width, rx * width, ry * width, colour);
}

}  // namespace

void garden(Brush& b, bool calm) {
  const double w = b.w, h = b.h;
  b.paint(Fill::down(0, h, {Colour{0x0B3D30}, Colour{0x13604A}, Colour{0x1C7A5C}, Colour{0x125341}}));
  b.paint(Fill::outwards(w * 0.5, h * 0.42, w * 0.6,
                         {Colour{0x3FBF90, 0.42}, Colour{0x2B9C74, 0.2}, Colour{0x0A3227, 0}}));
  if (!calm) {
    glow(b, w * 0.27, h * 0.4, h * 0.62, Colour{0xFFE9A8}, 0.13);
    for (const auto& [x, y, size] :
         {std::tuple{0.1, 0.27, 0.24}, {0.5, 0.16, 0.2}, {0.88, 0.2, 0.26}, {0.64, 0.4, 0.16}})
      softCloud(b, w * x, h * y, w * size, 0.075);
  }
  const Colour vapour{0xA8EBD0, 0.17};
  hills(b, 0.74, 0.13, 0.4, Colour{0x1E7A5E, 0.75}, Colour{0x2E9A78, 0.5});
  mist(b, w * 0.3, h * 0.8, w * 0.42, h * 0.07, vapour);
  mist(b, w * 0.86, h * 0.77, w * 0.34, h * 0.06, vapour);
  hills(b, 0.84, 0.12, 2.2, Colour{0x14614A, 0.9}, Colour{0x1F8163, 0.6});
  mist(b, w * 0.08, h * 0.9, w * 0.34, h * 0.06, vapour);
  mist(b, w * 0.62, h * 0.91, w * 0.4, h * 0.07, vapour);
  hills(b, 0.95, 0.09, 4.4, Colour{0x0D4937}, Colour{0x0C3F30});
  b.paint(
      Fill::outwards(w / 2, h / 2, w * 0.68, {kNight.at(0), kNight.at(0), kNight.at(0.16), kNight.at(0.62)}));
  b.grain(1);
}

void tableTop(Brush& b) {
  const double w = b.w, h = b.h;
  b.paint(Fill::outwards(w / 2, h * 0.46, w * 0.64,
                         {Colour{0x23906C}, Colour{0x1A7659}, Colour{0x125A45}, Colour{0x0B3E30}}));
  // an ornament woven into the felt
  const Colour thread = Colour{0x8FE0BD, 0.11};
  const double x = w / 2, y = h * 0.46;
  for (double r : {0.205, 0.193}) {
    b.circle(x, y, h * r * 1.35);
    b.stroke(thread, r > 0.2 ? 3 : 1.2);
  }
  for (int i = 0; i < 8; ++i) {
    b.turned(x, y, i * 45, [&] {
      cairo_t* cr = b.cr();
      const double r = h * 0.245;
      cairo_move_to(cr, x, y - r * 0.45);
      cairo_curve_to(cr, x - r * 0.42, y - r * 0.7, x - r * 0.2, y - r, x, y - r);
      cairo_curve_to(cr, x + r * 0.2, y - r, x + r * 0.42, y - r * 0.7, x, y - r * 0.45);
      b.stroke(thread, 2);
    });
  }
  const Box frame = b.box().inset(w * 0.055, h * 0.075);
  b.round(frame, 46);
  b.stroke(thread, 2.4);
  b.round(frame.inset(9), 38);
  b.stroke(thread.at(0.07), 1.4);
  // the frame of the table
  const double edge = 13;
  cairo_set_fill_rule(b.cr(), CAIRO_FILL_RULE_EVEN_ODD);
  b.rect(b.box());
  b.round(b.box().inset(edge), 26);
  b.fill(Fill::down(0, h, {Colour{0x7A4B23}, Colour{0x5A3415}, Colour{0x3C210C}}));
  cairo_set_fill_rule(b.cr(), CAIRO_FILL_RULE_WINDING);
  b.round(b.box().inset(edge), 26);
  b.stroke(Fill::down(0, h, {kGoldLight, kGoldDark, kGold}), 2.4);
  for (int i = 1; i <= 6; ++i) {
    b.round(b.box().inset(edge + i * 2), 26 - i);
    b.stroke(kBlack.at(0.07 - i * 0.009), 2.6);
  }
  b.grain(2);
}

void cornerBamboo(Brush& b, bool right) {
  b.scaled(b.w / 2, 0, right ? -1 : 1, 1, [&] {
    const double s = b.h / 178;
    const Colour stalk{0x3FAE72}, back{0x1C7A4C}, front{0x57C274}, dark{0x2A9459};
    b.curve(-4, 16 * s, 20 * s, 20 * s, 44 * s, 34 * s, 60 * s, 62 * s);
    b.stroke(stalk.darker(0.3), 4 * s);
    b.curve(-4, 12 * s, 14 * s, 60 * s, 18 * s, 90 * s, 22 * s, 116 * s);
    b.stroke(stalk.darker(0.35), 3.4 * s);
    for (const auto& [x, y, length, turn] : {std::tuple{26.0, 22.0, 62.0, 12.0},
                                             {46.0, 36.0, 54.0, 62.0},
                                             {16.0, 60.0, 66.0, 52.0},
                                             {20.0, 96.0, 62.0, 74.0}})
      leaf(b, x * s, y * s, length * s, turn, back);
    for (const auto& [x, y, length, turn] : {std::tuple{20.0, 18.0, 66.0, 32.0},
                                             {58.0, 58.0, 56.0, 84.0},
                                             {12.0, 46.0, 60.0, 84.0},
                                             {21.0, 110.0, 62.0, 98.0}})
      leaf(b, x * s, y * s, length * s, turn, front);
    for (const auto& [x, y, length, turn] :
         {std::tuple{40.0, 30.0, 46.0, 100.0}, {4.0, 24.0, 58.0, 70.0}, {22.0, 112.0, 46.0, 60.0}})
      leaf(b, x * s, y * s, length * s, turn, dark);
  });
}
