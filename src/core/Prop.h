#pragma once

#include <memory>
#include <optional>

#include "core/Anim.h"
#include "core/Constants.h"
#include "core/Counted.h"
#include "engine/Geometry.h"

// The combined effect of all properties of a drawing.
struct PropEffect {
  Matrix matrix;
  Tint tint;
  std::optional<float> alpha;  // replaces the drawing's transparency
  std::optional<Rect> clip;
  std::optional<int> imageIndex;
};

using AnimPtr = std::shared_ptr<AnimBase>;  // shared, since one value may drive both axes

struct PivotPoint {
  Pivot center = kNotCenter;
  double x = 0, y = 0;
  Point in(double width, double height) const {
    return center == kCenterDrawing ? Point{width / 2, height / 2}
           : center == kCenterXY    ? Point{x, y}
                                    : Point{};
  }
};

// A property in one of a drawing's slots: it changes how the drawing is drawn. It owns the animated values
// that it reads. Lengths are layout units, angles degrees.
class PropBase : public Counted<PropBase> {
 public:
  virtual ~PropBase() = default;
  virtual void apply(PropEffect& effect, double width, double height) const = 0;
};

class PropTranslate : public PropBase {
 public:
  PropTranslate(AnimPtr animX, AnimPtr animY) : m_x(std::move(animX)), m_y(std::move(animY)) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_x, m_y;
};

class PropRotate : public PropBase {
 public:
  PropRotate(AnimPtr anim, PivotPoint pivot = {}) : m_anim(std::move(anim)), m_pivot(pivot) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_anim;
  PivotPoint m_pivot;
};

class PropScale : public PropBase {
 public:
  PropScale(AnimPtr animX, AnimPtr animY, PivotPoint pivot = {})
      : m_x(std::move(animX)), m_y(std::move(animY)), m_pivot(pivot) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_x, m_y;
  PivotPoint m_pivot;
};

class PropTranslateSolid : public PropBase {
 public:
  PropTranslateSolid(double x, double y) : m_x(x), m_y(y) {}
  void set(double x, double y) { m_x = x, m_y = y; }
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  double m_x, m_y;
};

class PropRotateSolid : public PropBase {
 public:
  explicit PropRotateSolid(double angle360, PivotPoint pivot = {}) : m_angle(angle360), m_pivot(pivot) {}
  void set(double angle360) { m_angle = angle360; }
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  double m_angle;
  PivotPoint m_pivot;
};

class PropScaleSolid : public PropBase {
 public:
  PropScaleSolid(double scaleX, double scaleY, PivotPoint pivot = {})
      : m_x(scaleX), m_y(scaleY), m_pivot(pivot) {}
  void set(double scaleX, double scaleY) { m_x = scaleX, m_y = scaleY; }
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  double m_x, m_y;
  PivotPoint m_pivot;
};

// Channels from 0 to 255.
class PropColor : public PropBase {
 public:
  PropColor(AnimPtr r, AnimPtr g, AnimPtr b) : m_r(std::move(r)), m_g(std::move(g)), m_b(std::move(b)) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_r, m_g, m_b;
};

class PropTransparency : public PropBase {
 public:
  explicit PropTransparency(AnimPtr anim) : m_anim(std::move(anim)) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_anim;
};

// Shows only a rectangle of the drawing, in the drawing's coordinates.
class PropClip : public PropBase {
 public:
  PropClip(AnimPtr x, AnimPtr y, AnimPtr w, AnimPtr h)
      : m_x(std::move(x)), m_y(std::move(y)), m_w(std::move(w)), m_h(std::move(h)) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_x, m_y, m_w, m_h;
};

class PropImageIndex : public PropBase {
 public:
  explicit PropImageIndex(AnimPtr anim) : m_anim(std::move(anim)) {}
  void apply(PropEffect& effect, double width, double height) const override;

 private:
  AnimPtr m_anim;
};
