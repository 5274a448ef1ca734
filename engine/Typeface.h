#pragma once

#include <compare>
#include <memory>
#include <string>
#include <string_view>

struct SDL_Surface;

// A font file. Measuring reads only its tables and is for the frames; painting takes a hundred times as long,
// and any thread may do it. All lengths are pixels.
class Typeface {
 public:
  struct Cut {
    int size;
    bool isBold = false, isSlanted = false, isUnderlined = false, isStruck = false;

    auto operator<=>(const Cut&) const = default;
  };

  // Throws GameError.
  explicit Typeface(const std::string& file);
  ~Typeface();

  bool has(char32_t character) const;
  double widthOf(std::string_view line, const Cut& cut) const;
  int heightOf(const Cut& cut) const;
  // Room at either end of a line for ink that hangs over.
  static int marginOf(const Cut& cut) {
    return 2 + cut.isBold * cut.size / 10 + cut.isSlanted * cut.size / 4;
  }

  // In white, behind its margin, on a new surface of at least this size.
  SDL_Surface* paint(const std::string& line, const Cut& cut, int width, int height);

 private:
  struct Impl;
  std::unique_ptr<Impl> m_impl;
};
