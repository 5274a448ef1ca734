#pragma once
#include "Sound.h"

// A second-order filter. Call it with each sample in turn: it returns the filtered sample.
class Filter {
 public:
  static Filter lowPass(double frequency, double q = 0.707);
  static Filter highPass(double frequency, double q = 0.707);
  static Filter peak(double frequency, double decibels, double q);

  float operator()(float sample);

 private:
  Filter(double b0, double b1, double b2, double a0, double a1, double a2);

  double m_b0, m_b1, m_b2, m_a1, m_a2;
  double m_s1 = 0, m_s2 = 0;
};

void apply(Filter filter, Sound& sound);
