#pragma once

#include <optional>
#include <vector>

#include "core/DrawingBase.h"
#include "core/Res.h"

// A chat face. It plays at once, and closes itself after its last cycle.
class ExpressionAnim : public Node {
 public:
  struct Face {
    std::vector<PictureSource> pictures;
    Point size;
    double ms;  // duration of one cycle
    int playCount;
  };
  // Returns the face for a code in a chat message, or nullopt if there is none. The foxes begin at 1, the
  // ordinary faces at 101 and those for VIP players at 401; 65537 is a happy baby.
  static std::optional<Face> faceOf(int faceType);
  // Returns this code and those that follow it, up to the first without a face.
  static std::vector<int> codesFrom(int firstCode);

  // Shows a face and closes the seat's earlier one. Without `pos`, each seat (0 to 7) has a fixed place.
  static ExpressionAnim* play(DrawingBase& layer, size_t seat, const Face& face,
                              std::optional<Point> pos = {});

  ExpressionAnim(const Face& face, Point pos);

 private:
  int m_cyclesLeft;
};
