/*
 * Draws one of several pictures or texts kept by index, or a mesh of triangles. An image's
 * drawSelf() takes the index it is passed, or else shownIndex(), and looks it up in m_pictures; an
 * index without an entry draws nothing. Operations that only a ResImage has go through picture(),
 * so texts are left alone.
 */
#include "core/DrawingImage.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "core/System.h"

namespace {
// Draws a frame whose lines are one unit wide, but at least a pixel: thinner ones would vanish in places.
void outline(Canvas& canvas, const Matrix& matrix, double width, double height) {
  // The hypotenuse is the length in pixels of one unit, so its inverse is one pixel in units. At a
  // scale of 0.5 the lines become 2 units wide, which is 1 pixel; at a scale of 2 they stay 1 unit
  // wide.
  const double across = std::max(1.0, 1 / std::hypot(matrix.a, matrix.b));
  const double down = std::max(1.0, 1 / std::hypot(matrix.c, matrix.d));
  const Rect sides[] = {{0, 0, width, down},
                        {0, height - down, width, down},
                        {0, 0, across, height},
                        {width - across, 0, across, height}};
  for (const Rect& side : sides)
    canvas.rectangle(matrix * Matrix::move(side.x, side.y), side.w, side.h, {1, 0, 0, 1});
}
}  // namespace

DrawingImage::DrawingImage(std::shared_ptr<ResBase> res, std::optional<NinePatch> grid9) : m_grid9(grid9) {
  // The size must be read first, as the next line moves the pointer away.
  m_width = res->getWidth(), m_height = res->getHeight();
  m_pictures[0] = std::move(res);
}

void DrawingImage::addImage(std::shared_ptr<ResBase> res, int index) {
  // Replaces a picture already at this index; the drawing's size stays as it was.
  m_pictures[index] = std::move(res);
}

void DrawingImage::removeImage(int index) {
  m_pictures.erase(index);
}

ResImage* DrawingImage::picture(int index) const {
  const auto found = m_pictures.find(index);
  return found == m_pictures.end() ? nullptr : dynamic_cast<ResImage*>(found->second.get());
}

void DrawingImage::setGray(bool gray) {
  // Reaches only the pictures present now; one added later is not changed.
  for (const auto& [index, res] : m_pictures)
    if (ResImage* image = picture(index)) image->setGray(gray);
}

void DrawingImage::setClipRes(const std::string& shape) {
  for (const auto& [index, res] : m_pictures)
    if (ResImage* image = picture(index)) image->setClip(shape);
}

void DrawingImage::setResRectPlain(int index, const Rect& rect) {
  if (ResImage* image = picture(index)) image->setRect(rect);
}

void DrawingImage::drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height,
                            const Tint& tint, std::optional<int> imageIndex) {
  const auto found = m_pictures.find(imageIndex.value_or(shownIndex()));
  if (found == m_pictures.end() || width <= 0 || height <= 0) return;
  found->second->draw(canvas, matrix, width, height, m_grid9, tint);
  if (System::switches().showImageRect) outline(canvas, matrix, width, height);
}

const ResText* DrawingImage::shownText() const {
  const auto found = m_pictures.find(shownIndex());
  return found == m_pictures.end() ? nullptr : dynamic_cast<const ResText*>(found->second.get());
}

void DrawingImage::describeMore(nlohmann::json& node) const {
  if (const ResText* text = shownText()) node["text"] = text->text();
  if (const ResImage* image = picture(shownIndex())) node["file"] = image->fileName();
}

void DrawingCustom::drawSelf(Canvas& canvas, const Matrix& matrix, double, double, const Tint& tint,
                             std::optional<int>) {
  // Tints a copy: multiplying into m_vertices would build up the tint with each frame.
  std::vector<Canvas::Vertex> tinted = m_vertices;
  for (Canvas::Vertex& vertex : tinted) vertex.tint = vertex.tint * tint;
  canvas.mesh(m_texture.get(), tinted, m_indices, matrix);
}
