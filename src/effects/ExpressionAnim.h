#pragma once

#include "core/DrawingBase.h"
#include "effects/SpriteConfig.h"

// A chat face. It plays at once, and closes itself after its last cycle.
class ExpressionAnim : public Node {
 public:
  struct Face {
    SpriteConfig::Type mood;  // the animation whose pictures it uses
    int imgCount, playCount;
    double ms;  // duration of one cycle
    Point size;
  };
  // Returns the face for a code in a chat message: 1-11, 101-127, 401-412 (VIP) and 65537; else nullopt.
  static std::optional<Face> faceOf(int faceType);

  // Shows a face and closes the seat's earlier one. Without `pos`, each seat (0 to 7) has a fixed place.
  static ExpressionAnim* play(DrawingBase& layer, size_t seat, const Face& face,
                              std::optional<Point> pos = {});

  ExpressionAnim(const Face& face, Point pos);

 private:
  int m_cyclesLeft;
};
