// The palette of docs/looks.md.
#pragma once
#include <cstdint>

struct Colour {
  double r = 0, g = 0, b = 0, a = 1;

  constexpr Colour() = default;
  constexpr Colour(double red, double green, double blue, double alpha = 1)
      : r(red), g(green), b(blue), a(alpha) {}
  constexpr explicit Colour(uint32_t rgb, double alpha = 1)
      : r((rgb >> 16 & 255) / 255.0), g((rgb >> 8 & 255) / 255.0), b((rgb & 255) / 255.0), a(alpha) {}

  constexpr Colour at(double alpha) const { return {r, g, b, alpha}; }
  // Mixes this colour with a share, from 0 to 1, of another.
  constexpr Colour mix(Colour o, double share) const {
    return {r + (o.r - r) * share, g + (o.g - g) * share, b + (o.b - b) * share, a + (o.a - a) * share};
  }
  constexpr Colour lighter(double share) const { return mix({1, 1, 1, a}, share); }
  constexpr Colour darker(double share) const { return mix({0, 0, 0, a}, share); }
};

inline constexpr Colour kNight{0x0A3227}, kFelt{0x0E4636}, kFeltLight{0x14614A}, kLeaf{0x1F8A66};
inline constexpr Colour kPanelTop{0x12563F}, kPanelBottom{0x0B3A2C};
inline constexpr Colour kGoldLight{0xFFE7A0}, kGold{0xF4C95D}, kGoldDark{0xB9832F};
inline constexpr Colour kCream{0xFFF6E0}, kSage{0xBFD8CA}, kInk{0x3B2610};
inline constexpr Colour kIvory{0xFBF3DF}, kIvoryDark{0xE9DCBD};
inline constexpr Colour kRed{0xC8352B}, kBlue{0x1F5FA8}, kBamboo{0x1E7B3C};
inline constexpr Colour kWhite{0xFFFFFF}, kBlack{0x000000}, kClear{0, 0, 0, 0};
