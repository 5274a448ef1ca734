#pragma once

#include <memory>
#include <vector>

#include "core/DrawingBase.h"
#include "core/Res.h"

// Shows one of its pictures at a time, by image index. Its size begins as that of the first one.
class DrawingImage : public DrawingBase {
 public:
  explicit DrawingImage(std::shared_ptr<ResBase> res, std::optional<NinePatch> grid9 = {});

  void addImage(std::shared_ptr<ResBase> res, int index);
  void removeImage(int index);
  void removeAllImage() { m_pictures.clear(); }
  virtual void setImageIndex(int index) { m_index = index; }
  int getImageIndex() const { return m_index; }
  void setGray(bool gray);
  // Shows the pictures only where the shape is opaque; the empty text shows all of them again.
  void setClipRes(const std::string& shape);
  void setResRectPlain(int index, const Rect& rect);
  const ResText* shownText() const override;

 protected:
  void drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height, const Tint& tint,
                std::optional<int> imageIndex) override;
  void describeMore(nlohmann::json& node) const override;
  ResImage* picture(int index) const;  // none for a text
  // The index of the picture that is shown while no property chooses another.
  virtual int shownIndex() const { return m_index; }

 private:
  std::map<int, std::shared_ptr<ResBase>> m_pictures;
  std::optional<NinePatch> m_grid9;
  int m_index = 0;
};

// A drawing made of triangles.
class DrawingCustom : public DrawingEmpty {
 public:
  DrawingCustom(std::vector<Canvas::Vertex> vertices, std::vector<int> indices, TexturePtr texture = nullptr)
      : m_vertices(std::move(vertices)), m_indices(std::move(indices)), m_texture(std::move(texture)) {}

 protected:
  void drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height, const Tint& tint,
                std::optional<int> imageIndex) override;

  // May be changed between frames. While an index names no vertex, nothing is drawn.
  std::vector<Canvas::Vertex> m_vertices;
  std::vector<int> m_indices;

 private:
  TexturePtr m_texture;
};
