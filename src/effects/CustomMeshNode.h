#pragma once

#include "core/DrawingImage.h"

// Triangles, with a picture on them or in plain colours. Three indices make one triangle; each vertex has a
// place on the picture, in the picture's layout units. Without vertices or indices it shows nothing.
class CustomMeshNode : public DrawingCustom {
 public:
  CustomMeshNode(std::vector<Canvas::Vertex> vertices, std::vector<int> indices,
                 const std::string& textureFile = "")
      : DrawingCustom(std::move(vertices), std::move(indices),
                      textureFile.empty() ? nullptr : TextureStore::getInstance().get(textureFile)) {}
};
