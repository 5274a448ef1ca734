#include "Filter.h"

#include <cmath>
#include <numbers>

namespace {

struct Angle {
  Angle(double frequency, double q)
      : cosine(std::cos(2 * std::numbers::pi * frequency / kRate)),
        alpha(std::sin(2 * std::numbers::pi * frequency / kRate) / (2 * q)) {}
  double cosine, alpha;
};

}  // namespace

Filter::Filter(double b0, double b1, double b2, double a0, double a1, double a2)
    : m_b0(b0 / a0), m_b1(b1 / a0), m_b2(b2 / a0), m_a1(a1 / a0), m_a2(a2 / a0) {}

Filter Filter::lowPass(double frequency, double q) {
  const Angle w(frequency, q);
  const double b = 1 - w.cosine;
  return {b / 2, b, b / 2, 1 + w.alpha, -2 * w.cosine, 1 - w.alpha};
}

Filter Filter::highPass(double frequency, double q) {
  const Angle w(frequency, q);
  const double b = 1 + w.cosine;
  return {b / 2, -b, b / 2, 1 + w.alpha, -2 * w.cosine, 1 - w.alpha};
}

Filter Filter::peak(double frequency, double decibels, double q) {
  const Angle w(frequency, q);
  const double a = std::pow(10, decibels / 40);
  return {1 + w.alpha * a, -2 * w.cosine, 1 - w.alpha * a, 1 + w.alpha / a, -2 * w.cosine, 1 - w.alpha / a};
}

float Filter::operator()(float sample) {
  const double result = m_b0 * sample + m_s1;
  m_s1 = m_b1 * sample - m_a1 * result + m_s2;
  m_s2 = m_b2 * sample - m_a2 * result;
  return static_cast<float>(result);
}

void apply(Filter filter, Sound& sound) {
  for (float& sample : sound) sample = filter(sample);
}
