#include "core/Prop.h"

namespace {
double valueOf(const AnimPtr& anim, double otherwise) {
  return anim ? anim->getCurValue() : otherwise;
}

Matrix about(Point pivot, const Matrix& change) {
  return Matrix::move(pivot.x, pivot.y) * change * Matrix::move(-pivot.x, -pivot.y);
}
}  // namespace

void PropTranslate::apply(PropEffect& effect, double, double) const {
  effect.matrix = effect.matrix * Matrix::move(valueOf(m_x, 0), valueOf(m_y, 0));
}

void PropRotate::apply(PropEffect& effect, double width, double height) const {
  effect.matrix = effect.matrix * about(m_pivot.in(width, height), Matrix::turn(valueOf(m_anim, 0)));
}

void PropScale::apply(PropEffect& effect, double width, double height) const {
  effect.matrix =
      effect.matrix * about(m_pivot.in(width, height), Matrix::scale(valueOf(m_x, 1), valueOf(m_y, 1)));
}

void PropTranslateSolid::apply(PropEffect& effect, double, double) const {
  effect.matrix = effect.matrix * Matrix::move(m_x, m_y);
}

void PropRotateSolid::apply(PropEffect& effect, double width, double height) const {
  effect.matrix = effect.matrix * about(m_pivot.in(width, height), Matrix::turn(m_angle));
}

void PropScaleSolid::apply(PropEffect& effect, double width, double height) const {
  effect.matrix = effect.matrix * about(m_pivot.in(width, height), Matrix::scale(m_x, m_y));
}

void PropColor::apply(PropEffect& effect, double, double) const {
  const auto channel = [](const AnimPtr& anim) { return float(valueOf(anim, 255) / 255); };
  effect.tint = effect.tint * Tint{channel(m_r), channel(m_g), channel(m_b), 1};
}

void PropTransparency::apply(PropEffect& effect, double, double) const {
  effect.alpha = float(valueOf(m_anim, 1));
}

void PropClip::apply(PropEffect& effect, double width, double height) const {
  effect.clip = Rect{valueOf(m_x, 0), valueOf(m_y, 0), valueOf(m_w, width), valueOf(m_h, height)};
}

void PropImageIndex::apply(PropEffect& effect, double, double) const {
  effect.imageIndex = int(valueOf(m_anim, 0));
}
