#include "effects/Random.h"

#include <cmath>
#include <ctime>
#include <random>

double Random::real() {
  static std::mt19937 engine(unsigned(std::time(nullptr)));
  return std::uniform_real_distribution<double>()(engine);
}

int Random::whole(double most) {
  return 1 + int(real() * std::floor(most));
}

double Random::sign() {
  return real() > 0.5 ? 1 : -1;
}
