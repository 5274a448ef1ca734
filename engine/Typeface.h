#pragma once

#include <compare>
#include <memory>
#include <string>
#include <string_view>

struct SDL_Surface;

// A family of fonts. Measuring reads only the fonts' tables and is quick enough for a frame. Painting takes a
// hundred times as long and may run on any thread. All lengths are pixels.
class Typeface {
 public:
  // The files of the plain and the bold font. `face` is the font's index within each file.
  struct Family {
    std::string plain, bold;
    unsigned face = 0;
  };
  struct FontStyle {
    int size;
    bool isBold = false, isSlanted = false, isUnderlined = false, isStruck = false;

    auto operator<=>(const FontStyle&) const = default;
  };

  // Throws GameError if a font cannot be read.
  explicit Typeface(const Family& family);
  ~Typeface();

  bool has(char32_t character) const;
  double widthOf(std::string_view line, const FontStyle& style) const;
  // The height of a line. It is the same for every family, whatever its files say.
  static int heightOf(const FontStyle& style);
  // Room at either end of a line for ink that hangs over.
  static int marginOf(const FontStyle& style) { return 2 + style.isSlanted * style.size / 4; }

  // Paints a line in white, with its margin, on a new surface of at least this size. `zoom` enlarges it all.
  SDL_Surface* paint(const std::string& line, const FontStyle& style, int width, int height, double zoom);

 private:
  struct File;
  File& fileOf(const FontStyle& style) const { return style.isBold ? *m_bold : *m_plain; }

  std::unique_ptr<File> m_plain, m_bold;
};
