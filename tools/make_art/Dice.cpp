#include "Dice.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <vector>

namespace {

using Vector = std::array<double, 3>;

constexpr double kRadian = 3.14159265358979 / 180;

Vector turn(Vector v, double ax, double ay, double az) {
  const auto rotate = [](double& p, double& q, double degrees) {
    const double c = std::cos(degrees * kRadian), s = std::sin(degrees * kRadian), old = p;
    p = c * p - s * q;
    q = s * old + c * q;
  };
  rotate(v[1], v[2], ax);
  rotate(v[0], v[2], ay);
  rotate(v[0], v[1], az);
  return v;
}

struct Face {
  int points;
  Vector normal, right, down;
};

// Opposite faces add up to seven.
constexpr Face kFaces[] = {{1, {0, 0, 1}, {1, 0, 0}, {0, 1, 0}},  {6, {0, 0, -1}, {-1, 0, 0}, {0, 1, 0}},
                           {2, {0, 1, 0}, {1, 0, 0}, {0, 0, -1}}, {5, {0, -1, 0}, {1, 0, 0}, {0, 0, 1}},
                           {3, {1, 0, 0}, {0, 0, -1}, {0, 1, 0}}, {4, {-1, 0, 0}, {0, 0, 1}, {0, 1, 0}}};

// Draws the pips of a face, which reaches from -1 to 1.
void pips(Brush& b, int points) {
  const double d = 0.52;
  std::vector<std::pair<double, double>> at;
  if (points % 2) at.push_back({0, 0});
  if (points >= 2) at.insert(at.end(), {{-d, -d}, {d, d}});
  if (points >= 4) at.insert(at.end(), {{-d, d}, {d, -d}});
  if (points == 6) at.insert(at.end(), {{-d, 0}, {d, 0}});
  const bool red = points == 1 || points == 4;
  const double r = points == 1 ? 0.36 : 0.2;
  for (const auto& [x, y] : at) {
    b.circle(x, y, r);
    b.fill(red ? kRed : Colour{0x24324A});
    b.circle(x, y + r * 0.18, r * 0.74);
    b.fill(red ? Colour{0xE4574A} : Colour{0x3C4E6C});
  }
}

void cube(Brush& b, double x, double y, double size, const std::function<Vector(Vector)>& turned) {
  struct Side {
    int points;
    Colour bone;
    cairo_matrix_t onFace;
  };
  std::vector<Side> sides;
  const double half = size / 2;
  for (const Face& face : kFaces) {
    const Vector normal = turned(face.normal);
    if (normal[2] <= 0.02) continue;
    const Vector right = turned(face.right), down = turned(face.down);
    // The light comes from above and from the left.
    const double light = std::clamp(0.55 + 0.4 * normal[2] - 0.35 * normal[1] - 0.15 * normal[0], 0.0, 1.0);
    Side side{face.points, Colour{0xBBA878}.mix(Colour{0xFFFDF3}, light), {}};
    cairo_matrix_init(&side.onFace, right[0] * half, right[1] * half, down[0] * half, down[1] * half,
                      x + normal[0] * half, y + normal[1] * half);
    sides.push_back(side);
  }
  const auto onEach = [&](const std::function<void(const Side&)>& draw) {
    for (const Side& side : sides) {
      cairo_save(b.cr());
      cairo_transform(b.cr(), &side.onFace);
      draw(side);
      cairo_restore(b.cr());
    }
  };
  // the rounded edges below the faces
  onEach([&](const Side& side) {
    b.round({-1, -1, 2, 2}, 0.12);
    b.fill(side.bone.darker(0.1));
  });
  onEach([&](const Side& side) {
    b.round({-1, -1, 2, 2}, 0.32);
    b.fill(side.bone);
    pips(b, side.points);
  });
}

}  // namespace

void die(Brush& b, double x, double y, double size, double aroundX, double aroundY, double aroundZ) {
  cube(b, x, y, size, [&](Vector v) { return turn(v, aroundX, aroundY, aroundZ); });
}

void dieAtRest(Brush& b, double x, double y, double size, int points) {
  struct Turn {
    double aroundX, aroundY;
  };
  static constexpr Turn toFront[] = {{0, 0}, {90, 0}, {0, 90}, {0, -90}, {-90, 0}, {180, 0}};
  const Turn& front = toFront[points - 1];
  // tipped, so that the lower side shows
  cube(b, x, y, size, [&](Vector v) { return turn(turn(v, front.aroundX, front.aroundY, 0), 24, 0, 0); });
}
