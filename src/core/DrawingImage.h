#pragma once

#include <memory>
#include <vector>

#include "core/DrawingBase.h"
#include "core/Res.h"

// Shows one of its pictures at a time, chosen by index. Its initial size is that of the first picture.
class DrawingImage : public DrawingBase {
 public:
  explicit DrawingImage(std::shared_ptr<ResBase> res, std::optional<NinePatch> grid9 = {});

  void addImage(std::shared_ptr<ResBase> res, int index);
  void removeImage(int index);
  void removeAllImage() { m_pictures.clear(); }
  virtual void setImageIndex(int index) { m_index = index; }
  int getImageIndex() const { return m_index; }
  void setGray(bool gray);
  // Shows the pictures only where the picture file `shape` is opaque. An empty name shows them whole again.
  void setClipRes(const std::string& shape);
  void setResRectPlain(int index, const Rect& rect);
  const ResText* shownText() const override;

 protected:
  void drawSelf(Canvas& canvas, const Matrix& matrix, double width, double height, const Tint& tint,
                std::optional<int> imageIndex) override;
  void describeMore(nlohmann::json& node) const override;
  ResImage* picture(int index) const;  // nullptr for a text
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

  // May be changed between frames. If an index is out of range, nothing is drawn.
  std::vector<Canvas::Vertex> m_vertices;
  std::vector<int> m_indices;

 private:
  TexturePtr m_texture;
};
