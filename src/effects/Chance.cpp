#include "effects/Chance.h"

#include <cmath>
#include <ctime>
#include <random>

double Chance::real() {
  static std::mt19937 engine(unsigned(std::time(nullptr)));
  return std::uniform_real_distribution<double>()(engine);
}

int Chance::whole(double most) {
  return 1 + int(real() * std::floor(most));
}

double Chance::sign() {
  return real() > 0.5 ? 1 : -1;
}
