#pragma once

#include <cmath>

struct Point {
  double x = 0, y = 0;
};

struct Rect {
  double x = 0, y = 0, w = 0, h = 0;

  bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < x + w && p.y < y + h; }
  bool empty() const { return w <= 0 || h <= 0; }
  Rect intersection(const Rect& o) const {
    const double left = std::fmax(x, o.x), top = std::fmax(y, o.y);
    return {left, top, std::fmax(0, std::fmin(x + w, o.x + o.w) - left),
            std::fmax(0, std::fmin(y + h, o.y + o.h) - top)};
  }
};

// A colour to multiply others with. Channels from 0 to 1.
struct Tint {
  float r = 1, g = 1, b = 1, a = 1;

  Tint operator*(const Tint& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
};

// A 2×3 matrix that converts points, usually from a drawing's coordinates to its parent's.
struct Matrix {
  double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

  static Matrix move(double x, double y) { return {1, 0, 0, 1, x, y}; }
  static Matrix scale(double x, double y) { return {x, 0, 0, y, 0, 0}; }
  static Matrix turn(double degrees) {
    const double r = degrees * M_PI / 180, c = std::cos(r), s = std::sin(r);
    return {c, s, -s, c, 0, 0};
  }
  // (outer * inner) applies inner first, then outer.
  Matrix operator*(const Matrix& i) const {
    return {a * i.a + c * i.b, b * i.a + d * i.b,     a * i.c + c * i.d,
            b * i.c + d * i.d, a * i.x + c * i.y + x, b * i.x + d * i.y + y};
  }
  Point operator()(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  bool isSingular() const { return a * d - b * c == 0; }
  Point applyInverse(Point p) const {
    const double det = a * d - b * c, px = p.x - x, py = p.y - y;
    return {(d * px - c * py) / det, (a * py - b * px) / det};
  }
  // The upright rectangle around the transformed rectangle.
  Rect mapRect(const Rect& r) const {
    const Point p[4] = {(*this)({r.x, r.y}), (*this)({r.x + r.w, r.y}), (*this)({r.x, r.y + r.h}),
                        (*this)({r.x + r.w, r.y + r.h})};
    double left = p[0].x, right = p[0].x, top = p[0].y, bottom = p[0].y;
    for (const Point& q : p) {
      left = std::fmin(left, q.x), right = std::fmax(right, q.x);
      top = std::fmin(top, q.y), bottom = std::fmax(bottom, q.y);
    }
    return {left, top, right - left, bottom - top};
  }
};
