#include "ui/SpatialNavigation.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace {
constexpr double kLevelWithin = 8;  // layout units; centres that differ by less count as level

void collect(const DrawingBase& node, bool shownOnly, std::vector<DrawingBase*>& found) {
  for (DrawingBase* child : node.getChildren()) {
    if (shownOnly && !child->getVisible()) continue;
    if (child->isUsable())
      found.push_back(child);
    else
      collect(*child, shownOnly, found);
  }
}
}  // namespace

std::vector<DrawingBase*> usableWidgets(const DrawingBase& root) {
  std::vector<DrawingBase*> found;
  collect(root, false, found);
  return found;
}

std::vector<DrawingBase*> shownWidgets(const DrawingBase& root) {
  std::vector<DrawingBase*> found;
  collect(root, true, found);
  return found;
}

Rect placeWithoutGrowth(const DrawingBase& widget) {
  const Point size = widget.getSize(), middle = widget.convertPointToSurface(size.x / 2, size.y / 2);
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

double distanceAhead(const Rect& start, const Rect& place, Arrow arrow) {
  const double distance = arrow.axis == kVertical ? place.y + place.h / 2 - start.y - start.h / 2
                                                  : place.x + place.w / 2 - start.x - start.w / 2;
  return arrow.onward ? distance : -distance;
}

std::optional<size_t> nearestInDirection(const Rect& start, const std::vector<Rect>& places, Arrow arrow) {
  const Arrow across{arrow.axis == kVertical ? kHorizontal : kVertical, true};
  const auto breadth = [&](const Rect& r) { return arrow.axis == kVertical ? r.w : r.h; };
  std::optional<size_t> best;
  std::tuple<bool, bool, double> bestRank;
  for (size_t i = 0; i < places.size(); ++i) {
    const double ahead = distanceAhead(start, places[i], arrow),
                 aside = std::abs(distanceAhead(start, places[i], across));
    if (std::abs(ahead) < kLevelWithin) continue;
    const bool aslant = aside >= (breadth(start) + breadth(places[i])) / 2;
    const std::tuple rank{ahead < 0, aslant, ahead + aside * (aslant ? 2 : 0.1)};
    if (!best || rank < bestRank) {
      best = i;
      bestRank = rank;
    }
  }
  return best;
}
