#include "core/Res.h"

const std::string& fileNameOf(const PictureSource& picture) {
  const auto* entry = std::get_if<AtlasEntry>(&picture);
  return entry ? entry->file : std::get<std::string>(picture);
}

const std::string& ResImage::fileName() const {
  return fileNameOf(m_source);
}

void ResImage::setFile(const PictureSource& source, std::optional<ImageFormat> format, ImageFilter filter) {
  const std::string sheet =
      std::holds_alternative<AtlasEntry>(m_source) && !m_gray && m_shape.empty() ? m_path : "";
  m_source = source;
  const ResConfig& config = ResConfig::current();
  const std::string prefix = config.prefixPicker ? config.prefixPicker(fileName()) : "";
  m_path = prefix + fileName();
  if (!format && config.formatPicker) format = config.formatPicker(prefix, fileName());
  m_format = format.value_or(kRGBA8888);
  const bool staysOnSheet = !sheet.empty() && m_path == sheet && filter == m_filter;
  m_filter = filter;
  m_gray = false;
  m_shape.clear();
  if (!staysOnSheet) askForTexture();
  if (const auto* entry = std::get_if<AtlasEntry>(&source)) {
    m_rect = {entry->x, entry->y, entry->width, entry->height};
  } else {
    m_rect = {0, 0, m_texture->width, m_texture->height};
  }
  m_width = m_rect.w;
  m_height = m_rect.h;
}

void ResImage::askForTexture() {
  TextureStore& store = TextureStore::getInstance();
  m_texture = m_shape.empty() ? store.get(m_path, {m_gray, m_filter == kFilterNearest})
                              : store.clipped(m_path, m_shape);
}

void ResImage::setGray(bool gray) {
  if (m_format != kRGBGray || gray == m_gray) return;
  m_gray = gray;
  askForTexture();
}

void ResImage::setClip(const std::string& shape) {
  if (shape == m_shape) return;
  m_shape = shape;
  askForTexture();
}

void ResImage::draw(Canvas& canvas, const Matrix& matrix, double width, double height,
                    const std::optional<NinePatch>& borders, const Tint& tint) {
  const auto* entry = std::get_if<AtlasEntry>(&m_source);
  if (entry && entry->left + entry->top + entry->right + entry->bottom > 0) {
    const Rect stored = entry->areaInSheet();
    const Matrix stretched = matrix * Matrix::scale(width / entry->width, height / entry->height);
    canvas.picture(*m_texture, stored, stretched * Matrix::move(entry->left, entry->top), stored.w, stored.h,
                   tint);
  } else if (borders) {
    canvas.ninePatch(*m_texture, m_rect, *borders, matrix, width, height, tint);
  } else {
    canvas.picture(*m_texture, m_rect, matrix, width, height, tint);
  }
}

ResText::Look ResText::lookOf(std::optional<Align> align, const std::string& fontName,
                              std::optional<double> fontSize, std::optional<double> r,
                              std::optional<double> g, std::optional<double> b, TextLines lines) {
  const ResConfig& config = ResConfig::current();
  return {align.value_or(config.textAlign),
          fontName.empty() ? config.fontName : fontName,
          fontSize.value_or(config.fontSize),
          r.value_or(config.textColor[0]),
          g.value_or(config.textColor[1]),
          b.value_or(config.textColor[2]),
          lines};
}

ResText::ResText(const std::string& text, double width, double height, const Look& look) : m_look(look) {
  setText(text, width, height);
}

void ResText::setText(const std::string& text, std::optional<double> width, std::optional<double> height) {
  const double boxWidth = width.value_or(m_boxWidth), boxHeight = height.value_or(m_boxHeight);
  if (text == m_text && boxWidth == m_boxWidth && boxHeight == m_boxHeight) return;
  m_text = text, m_boxWidth = boxWidth, m_boxHeight = boxHeight;
  m_picture = TextPainter::getInstance().layOut(
      text, boxWidth, boxHeight,
      {m_look.fontName, m_look.fontSize, (horizontalSide(m_look.align) + 1) / 2.0,
       (verticalSide(m_look.align) + 1) / 2.0, m_look.lines == kTextMultiLines});
  TextPainter::getInstance().paint(m_picture);
  m_width = m_picture.width, m_height = m_picture.height;
}

void ResText::draw(Canvas& canvas, const Matrix& matrix, double width, double height,
                   const std::optional<NinePatch>&, const Tint& tint) {
  const Tint ink = tint * Tint{float(m_look.r / 255), float(m_look.g / 255), float(m_look.b / 255), 1};
  const Matrix stretched = matrix * Matrix::scale(width / m_width, height / m_height);
  for (const TextPicture::Piece& piece : m_picture.pieces) {
    const Texture& texture = *piece.texture;
    canvas.picture(texture, {0, 0, texture.width, texture.height}, stretched * Matrix::move(piece.x, piece.y),
                   texture.width, texture.height, ink);
  }
}
