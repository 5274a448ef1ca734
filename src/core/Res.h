#pragma once

#include <array>
#include <functional>
#include <optional>
#include <string>
#include <variant>

#include "core/Constants.h"
#include "core/Counted.h"
#include "engine/Canvas.h"
#include "engine/TextPainter.h"

// A packed picture: the file of the sheet that holds it, and its place in the sheet in layout units.
struct AtlasEntry {
  std::string file;
  double x = 0, y = 0, width = 0, height = 0;
  // The widths of the picture's empty margins. The sheet holds only the part inside them, at x and y.
  double left = 0, top = 0, right = 0, bottom = 0;

  Rect areaInSheet() const { return {x, y, width - left - right, height - top - bottom}; }
  bool operator==(const AtlasEntry&) const = default;
};

// The path of a picture file, or a packed picture.
using PictureSource = std::variant<std::string, AtlasEntry>;
const std::string& fileNameOf(const PictureSource& picture);

// Defaults for new texts and pictures.
struct ResConfig {
  static ResConfig& current() {
    static ResConfig config;
    return config;
  }

  std::string fontName;
  double fontSize = kDefaultFontSize;
  std::array<double, 3> textColor{0, 0, 0};
  Align textAlign = kAlignLeft;

  std::function<std::string(const std::string& file)> prefixPicker;  // returns a prefix for a picture's path
  std::function<std::optional<ImageFormat>(const std::string& prefix, const std::string& file)> formatPicker;
};

// A picture or text for a drawing. Its size is in layout units. It begins to load when it is created.
class ResBase : public Counted<ResBase> {
 public:
  virtual ~ResBase() = default;
  double getWidth() const { return m_width; }
  double getHeight() const { return m_height; }
  virtual void draw(Canvas& canvas, const Matrix& matrix, double width, double height,
                    const std::optional<NinePatch>& borders, const Tint& tint) = 0;

 protected:
  double m_width = 0, m_height = 0;
};

class ResImage : public ResBase {
 public:
  explicit ResImage(const PictureSource& source, std::optional<ImageFormat> format = {},
                    ImageFilter filter = kFilterLinear) {
    setFile(source, format, filter);
  }
  void setFile(const PictureSource& source, std::optional<ImageFormat> format = {},
               ImageFilter filter = kFilterLinear);
  // Only a picture loaded as kRGBGray can turn grey.
  void setGray(bool gray);
  // Shows the picture only where the picture file `shape` is opaque. An empty name shows it whole again.
  void setClip(const std::string& shape);
  void setRect(const Rect& rect) { m_rect = rect; }

  const PictureSource& source() const { return m_source; }
  const std::string& fileName() const;
  ImageFormat format() const { return m_format; }

  void draw(Canvas& canvas, const Matrix& matrix, double width, double height,
            const std::optional<NinePatch>& borders, const Tint& tint) override;

 private:
  void askForTexture();

  PictureSource m_source;
  std::string m_path;  // the file's path, with the prefix from prefixPicker
  ImageFormat m_format = kRGBA8888;
  ImageFilter m_filter = kFilterLinear;
  bool m_gray = false;
  std::string m_shape;
  Rect m_rect;  // the part of the texture that is shown
  TexturePtr m_texture;
};

class ResText : public ResBase {
 public:
  struct Look {
    Align align = kAlignLeft;
    std::string fontName;
    double fontSize = kDefaultFontSize;
    double r = 0, g = 0, b = 0;
    TextLines lines = kTextSingleLine;
  };
  // Fills in missing values, and an empty font name, from the ResConfig.
  static Look lookOf(std::optional<Align> align, const std::string& fontName, std::optional<double> fontSize,
                     std::optional<double> r, std::optional<double> g, std::optional<double> b,
                     TextLines lines);

  ResText(const std::string& text, double width, double height, const Look& look);
  // Without `width` or `height`, the box keeps the value given before, even if the text is larger.
  void setText(const std::string& text, std::optional<double> width = {}, std::optional<double> height = {});
  void setColor(double r, double g, double b) { m_look.r = r, m_look.g = g, m_look.b = b; }
  // Takes effect at the next setText(), even if the text is the same.
  void setFont(const std::string& fontName) {
    if (fontName != m_look.fontName) m_text.clear();
    m_look.fontName = fontName;
  }

  const std::string& text() const { return m_text; }
  const Look& look() const { return m_look; }
  // The area of each line, relative to the text's top left corner.
  std::vector<Rect> lines() const { return TextPainter::getInstance().placesOfLines(m_picture); }

  void draw(Canvas& canvas, const Matrix& matrix, double width, double height,
            const std::optional<NinePatch>& borders, const Tint& tint) override;

 private:
  std::string m_text;
  Look m_look;
  double m_boxWidth = -1, m_boxHeight = -1;
  TextPicture m_picture;
};
