#pragma once

#include "core/DrawingBase.h"
#include "effects/SpriteConfig.h"

// A chat face. It plays at once, and closes itself after its last cycle.
class ExpressionAnim : public Node {
 public:
  struct Face {
    SpriteConfig::Type mood;  // whose pictures it takes its frames from
    int imgCount, playCount;
    double ms;  // of one cycle
    Point size;
  };
  // By the code that travels in a chat message: 1-11, 101-127, 401-412 (VIP) and 65537. None for any other.
  static std::optional<Face> faceOf(int faceType);

  // In place of the seat's last one. Without a place it stands at the anchor that each seat up to 7 has.
  static ExpressionAnim* play(DrawingBase& layer, size_t seat, const Face& face,
                              std::optional<Point> pos = {});

  ExpressionAnim(const Face& face, Point pos);

 private:
  int m_cyclesLeft;
};
