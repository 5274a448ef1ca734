#include "Scenes.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "Ornaments.h"

namespace {

struct Peak {
  double x, height, width;  // shares of the picture
};

// Steep hills that fade into the mist at their feet.
void range(Brush& b, double foot, std::initializer_list<Peak> peaks, Colour colour, Colour mist) {
  cairo_t* cr = b.cr();
  const double highest = std::ranges::max(peaks, {}, &Peak::height).height;
  cairo_move_to(cr, b.w + 8, b.h);
  cairo_line_to(cr, -8, b.h);
  for (double x = -8; x <= b.w + 8; x += 3) {
    double top = 0;
    for (const Peak& peak : peaks) {
      // Steeper on the left, with a shoulder on the right.
      const double away = (x / b.w - peak.x) / peak.width;
      top = std::max({top, peak.height * std::exp(-std::pow(std::abs(away) * (away < 0 ? 1.25 : 1), 1.9)),
                      peak.height * 0.55 * std::exp(-std::pow(std::abs(away - 1.1) * 1.5, 2))});
    }
    const double rough =
        std::sin(x * 0.041) * 0.5 + std::sin(x * 0.113 + 2) * 0.35 + std::sin(x * 0.29) * 0.18;
    cairo_line_to(cr, x, b.h * (foot - top - rough * (0.004 + top * 0.02)));
  }
  cairo_close_path(cr);
  b.fill(Fill::down(b.h * (foot - highest), b.h * (foot + 0.02), {colour, colour.mix(mist, 0.3), mist}));
}

// An old Chinese tower that stands at (`x`, `foot`), with eaves that turn up and a gourd on its top.
void pagoda(Brush& b, double x, double foot, double height, Colour colour) {
  constexpr int kFloors = 5;
  const double floor = height / (kFloors + 0.9);
  for (int i = 0; i < kFloors; ++i) {
    const double half = floor * (0.74 - i * 0.08), wide = half + floor * 0.55, y = foot - i * floor;
    const double eaves = y - floor * 0.62, tips = eaves - floor * 0.2, ridge = y - floor;
    b.rect({x - half, eaves, 2 * half, floor * 0.62});
    b.fill(colour);
    cairo_t* cr = b.cr();
    cairo_move_to(cr, x - wide, tips);
    cairo_curve_to(cr, x - half, eaves, x - half * 0.8, ridge, x - half * 0.7, ridge - floor * 0.1);
    cairo_line_to(cr, x + half * 0.7, ridge - floor * 0.1);
    cairo_curve_to(cr, x + half * 0.8, ridge, x + half, eaves, x + wide, tips);
    cairo_curve_to(cr, x + half, eaves + floor * 0.16, x - half, eaves + floor * 0.16, x - wide, tips);
    b.fill(colour);
    b.round({x - half * 0.3, y - floor * 0.4, half * 0.6, floor * 0.28}, half * 0.2);
    b.fill(Colour{0xFFD98A, 0.9});
  }
  const double top = foot - kFloors * floor;
  b.polygon({{x, top - floor * 0.9}, {x + floor * 0.3, top}, {x - floor * 0.3, top}});
  b.circle(x, top - floor * 0.38, floor * 0.19);
  b.circle(x, top - floor * 0.64, floor * 0.12);
  b.fill(colour);
}

// A paper lantern that rises with its flame.
void skyLantern(Brush& b, double x, double y, double size, double strength) {
  b.faded(strength, [&] {
    glow(b, x, y, size * 2.4, Colour{0xFFB347}, 0.5);
    cairo_t* cr = b.cr();
    cairo_move_to(cr, x - size * 0.3, y + size * 0.6);
    cairo_curve_to(cr, x - size * 0.62, y, x - size * 0.5, y - size * 0.62, x, y - size * 0.64);
    cairo_curve_to(cr, x + size * 0.5, y - size * 0.62, x + size * 0.62, y, x + size * 0.3, y + size * 0.6);
    cairo_close_path(cr);
    b.fill(
        Fill::down(y - size * 0.64, y + size * 0.6, {Colour{0xE5622E}, Colour{0xF79A3C}, Colour{0xFFF0B0}}));
  });
}

// Soft at every edge.
void mist(Brush& b, double x, double y, double rx, double ry, Colour colour) {
  b.scaled(x, y, 1, ry / rx, [&] { glow(b, x, y, rx, colour, colour.a); });
}

// A border of squared spirals, as on old bronze.
void meander(Brush& b, Box box, double size, Colour colour) {
  const int across = int(box.w / size), down = int(box.h / size);
  const double dx = box.w / across, dy = box.h / down;
  const auto spiral = [&](double x, double y) {
    cairo_t* cr = b.cr();
    cairo_move_to(cr, x, y + dy * 0.86);
    for (const auto& [u, v] :
         {std::pair{0.0, 0.1}, {0.8, 0.1}, {0.8, 0.66}, {0.36, 0.66}, {0.36, 0.38}, {0.56, 0.38}})
      cairo_line_to(cr, x + u * dx, y + v * dy);
    cairo_move_to(cr, x, y + dy * 0.86);
    cairo_line_to(cr, x + dx, y + dy * 0.86);
  };
  for (int i = 0; i < across; ++i)
    for (double y : {box.y, box.bottom() - dy}) spiral(box.x + i * dx, y);
  for (int i = 1; i < down - 1; ++i)
    for (double x : {box.x, box.right() - dx}) spiral(x, box.y + i * dy);
  b.stroke(colour, 1.7);
}

void lotus(Brush& b, double x, double y, double h, Colour thread) {
  constexpr int kPetals = 12;
  for (int i = 0; i < kPetals; ++i) {
    b.turned(x, y, i * 360.0 / kPetals, [&] {
      cairo_t* cr = b.cr();
      for (double share : {1.0, 0.62}) {
        const double foot = h * 0.125, tip = foot + h * 0.165 * share, side = h * 0.05 * share;
        cairo_move_to(cr, x, y - foot);
        cairo_curve_to(cr, x - side, y - foot - side, x - side, y - tip + side * 1.1, x, y - tip);
        cairo_curve_to(cr, x + side, y - tip + side * 1.1, x + side, y - foot - side, x, y - foot);
        b.fillKeep(thread.at(0.05));
        b.stroke(thread, 2);
      }
    });
  }
  for (double r : {0.115, 0.305, 0.314}) {
    b.circle(x, y, h * r);
    b.stroke(thread, r > 0.31 ? 2.8 : 1.4);
  }
}

}  // namespace

void garden(Brush& b, bool calm) {
  const double w = b.w, h = b.h;
  b.paint(Fill::down(0, h * 0.86, {Colour{0x06302A}, Colour{0x0D4D40}, Colour{0x1B7A60}, Colour{0x7FC08A}}));
  // The sun has just gone behind the hills.
  b.scaled(w * 0.45, h * 0.72, 1.7, 1,
           [&] { glow(b, w * 0.45, h * 0.72, h * 0.66, Colour{0xFFDF8E}, calm ? 0.4 : 0.85); });
  const Colour vapour{0xFFF3CF, 0.34};
  range(b, 0.75,
        {{0.03, 0.26, 0.05},
         {0.14, 0.14, 0.05},
         {0.46, 0.2, 0.03},
         {0.545, 0.33, 0.04},
         {0.65, 0.16, 0.04},
         {0.83, 0.17, 0.05},
         {0.95, 0.31, 0.045}},
        Colour{0x3F9A80, 0.85}, Colour{0xD5DFA0, 0.35});
  mist(b, w * 0.5, h * 0.75, w * 0.55, h * 0.06, vapour);
  range(b, 0.85,
        {{-0.03, 0.2, 0.07},
         {0.38, 0.1, 0.05},
         {0.49, 0.17, 0.045},
         {0.69, 0.2, 0.045},
         {0.79, 0.1, 0.05},
         {1.0, 0.27, 0.06}},
        Colour{0x1D6F58}, Colour{0x6DB287, 0.85});
  mist(b, w * 0.2, h * 0.86, w * 0.4, h * 0.05, vapour);
  mist(b, w * 0.8, h * 0.87, w * 0.45, h * 0.05, vapour);
  // At the side, where neither the game's name nor buttons hide it.
  if (!calm) pagoda(b, w * 0.037, h * 0.885, h * 0.15, Colour{0x0E4B3A});
  range(b, 0.97, {{0.05, 0.11, 0.13}, {0.34, 0.06, 0.12}, {0.6, 0.08, 0.1}, {0.93, 0.13, 0.12}},
        Colour{0x0E4B3A}, Colour{0x0A382C});
  if (!calm) {
    for (const auto& [x, y, size, strength] : {std::tuple{0.655, 0.135, 24.0, 1.0},
                                               {0.527, 0.27, 18.0, 0.9},
                                               {0.495, 0.37, 12.0, 0.75},
                                               {0.6, 0.24, 13.0, 0.75},
                                               {0.572, 0.44, 9.0, 0.6},
                                               {0.08, 0.34, 15.0, 0.75},
                                               {0.03, 0.5, 9.0, 0.55}})
      skyLantern(b, w * x, h * y, size, strength);
  }
  b.paint(
      Fill::outwards(w / 2, h / 2, w * 0.68, {kNight.at(0), kNight.at(0), kNight.at(0.16), kNight.at(0.62)}));
  if (calm) b.paint(Fill::down(0, h, {kFelt.at(0.5), kFelt.at(0.5), kNight.at(0.72), kNight.at(0.82)}));
  b.grain(1);
}

void tableTop(Brush& b) {
  const double w = b.w, h = b.h, x = w / 2, y = h * 0.46, edge = 15;
  b.paint(Fill::outwards(
      x, y, w * 0.62,
      {Colour{0x2FA980}, Colour{0x1F8566}, Colour{0x115C48}, Colour{0x073A2E}, Colour{0x04251E}}));
  // The light of a lamp above the table.
  b.scaled(x, y, 1.7, 1, [&] { glow(b, x, y, h * 0.44, Colour{0xFFF0B8}, 0.16); });
  // A lotus woven into the felt, drawn narrower because televisions widen the picture by a ninth.
  b.scaled(x, y, 0.9, 1, [&] { lotus(b, x, y, h, Colour{0xFFE7A0, 0.2}); });
  meander(b, b.box().inset(edge + 8), 22, Colour{0xF4C95D, 0.27});
  // the frame of the table
  cairo_set_fill_rule(b.cr(), CAIRO_FILL_RULE_EVEN_ODD);
  b.rect(b.box());
  b.round(b.box().inset(edge), 22);
  b.fill(Fill::down(0, h, {Colour{0xA0602A}, Colour{0x6B3B17}, Colour{0x43230D}}));
  cairo_set_fill_rule(b.cr(), CAIRO_FILL_RULE_WINDING);
  b.round(b.box().inset(edge), 22);
  b.stroke(Fill::down(0, h, {kGoldLight, kGoldDark, kGold}), 3);
  // The frame's shadow on the felt.
  for (int i = 1; i <= 9; ++i) {
    b.round(b.box().inset(edge + i * 2), 22 - i);
    b.stroke(kBlack.at(0.13 - i * 0.013), 2.6);
  }
  b.grain(2);
}

// The leaves stay close to the edge, as buttons and tabs begin 52 units from it.
void cornerBamboo(Brush& b, bool right) {
  b.scaled(b.w / 2, 0, right ? -1 : 1, 1, [&] {
    const double s = b.h / 178;
    const Colour stalk{0x3FAE72}, back{0x1C7A4C}, front{0x57C274}, dark{0x2A9459};
    b.curve(-4, 8 * s, 12 * s, 50 * s, 16 * s, 90 * s, 19 * s, 116 * s);
    b.stroke(stalk.darker(0.35), 3.4 * s);
    for (const auto& [x, y, length, turn] :
         {std::tuple{4.0, 22.0, 54.0, 44.0}, {12.0, 52.0, 62.0, 60.0}, {18.0, 92.0, 62.0, 72.0}})
      leaf(b, x * s, y * s, length * s, turn, back);
    for (const auto& [x, y, length, turn] :
         {std::tuple{6.0, 28.0, 60.0, 66.0}, {14.0, 64.0, 58.0, 84.0}, {19.0, 110.0, 60.0, 98.0}})
      leaf(b, x * s, y * s, length * s, turn, front);
    for (const auto& [x, y, length, turn] : {std::tuple{2.0, 20.0, 58.0, 88.0}, {19.0, 112.0, 46.0, 58.0}})
      leaf(b, x * s, y * s, length * s, turn, dark);
  });
}
