#pragma once

#include <cstdint>
#include <cstring>
#include <utility>

// Arithmetic on pixels, several at a time. A pixel is ARGB, its colours multiplied by its alpha.
namespace simd {

constexpr int kLanes = 4;
using Pixels = uint32_t __attribute__((vector_size(4 * kLanes)));
using Numbers = int32_t __attribute__((vector_size(4 * kLanes)));
using Channels16 = uint16_t __attribute__((vector_size(4 * kLanes)));

inline Pixels all(uint32_t value) {
  return Pixels{} + value;
}
inline Pixels load(const uint32_t* from) {
  Pixels pixels;
  std::memcpy(&pixels, from, sizeof pixels);
  return pixels;
}
inline void store(uint32_t* to, Pixels pixels) {
  std::memcpy(to, &pixels, sizeof pixels);
}
// The pixels at four places, and their right neighbours.
inline std::pair<Pixels, Pixels> loadWithNeighbours(const uint32_t* a, const uint32_t* b, const uint32_t* c,
                                                    const uint32_t* d) {
  using Pairs = uint64_t __attribute__((vector_size(16)));
  const auto pairAt = [](const uint32_t* place) {
    uint64_t pair;
    std::memcpy(&pair, place, sizeof pair);
    return pair;
  };
  const Pixels first = Pixels(Pairs{pairAt(a), pairAt(b)}), second = Pixels(Pairs{pairAt(c), pairAt(d)});
  return {__builtin_shufflevector(first, second, 0, 2, 4, 6),
          __builtin_shufflevector(first, second, 1, 3, 5, 7)};
}
inline bool areZero(Pixels pixels) {
  uint64_t words[2];
  std::memcpy(words, &pixels, sizeof pixels);
  return (words[0] | words[1]) == 0;
}

// Changes exactly `count` pixels, in place. `change` is called with an index and the pixels there.
template <class Change>
void changeRow(uint32_t* row, int count, Change change) {
  int x = 0;
  for (; x + kLanes <= count; x += kLanes) store(row + x, change(x, load(row + x)));
  if (x == count) return;
  Pixels last{};
  for (int i = x; i < count; ++i) last[i - x] = row[i];
  last = change(x, last);
  for (int i = x; i < count; ++i) row[i] = last[i - x];
}

// Two channels of each pixel, with room to be multiplied by a weight of up to 256.
inline Channels16 blueAndRed(Pixels pixels) {
  return Channels16(pixels) & 255;
}
inline Channels16 greenAndAlpha(Pixels pixels) {
  return Channels16(pixels) >> 8;
}
inline Pixels joined(Channels16 blueAndRed, Channels16 greenAndAlpha) {
  return Pixels(blueAndRed >> 8 | (greenAndAlpha & 0xff00));
}
inline Channels16 weights(Pixels eachUpTo256) {
  return Channels16(eachUpTo256 | eachUpTo256 << 16);
}

inline Pixels mix(Pixels a, Pixels b, Channels16 ofB) {
  const Channels16 ofA = 256 - ofB;
  return joined(blueAndRed(a) * ofA + blueAndRed(b) * ofB + 128,
                greenAndAlpha(a) * ofA + greenAndAlpha(b) * ofB + 128);
}

inline Pixels times(Pixels pixels, Channels16 ofBlueAndRed, Channels16 ofGreenAndAlpha) {
  return joined(blueAndRed(pixels) * ofBlueAndRed, greenAndAlpha(pixels) * ofGreenAndAlpha);
}

inline Pixels tinted(Pixels pixels, Pixels tint) {
  return times(pixels, blueAndRed(tint) + 1, greenAndAlpha(tint) + 1);
}

inline Pixels premultiplied(Pixels plain) {
  const Channels16 alpha = weights((plain >> 24) + 1);
  return times(plain | 0xff000000, alpha, alpha);
}

inline Pixels over(Pixels above, Pixels below) {
  const Channels16 rest = weights(256 - (above >> 24));
  return above + times(below, rest, rest);
}

}  // namespace simd
