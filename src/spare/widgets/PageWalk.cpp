#include "widgets/PageWalk.h"

#include <algorithm>

#include "ui/SpatialNavigation.h"

DrawingBase* PageWalk::widgetOn(const DrawingBase& page) {
  const auto widgets = shownWidgets(page);
  if (std::ranges::count(widgets, m_widget.get()) == 0)
    m_widget = widgets.empty() ? nullptr : widgets.front();
  return m_widget.get();
}

DrawingBase* PageWalk::highlightTarget(const DrawingBase& page) {
  DrawingBase* widget = widgetOn(page);
  return widget ? widget->highlightTarget() : nullptr;
}

bool PageWalk::onArrow(const DrawingBase& page, Arrow arrow) {
  DrawingBase* now = widgetOn(page);
  if (!now) return false;
  if (now->onArrow(arrow)) return true;
  auto ahead = shownWidgets(page);
  std::erase_if(ahead, [&](DrawingBase* widget) {
    return distanceAhead(placeWithoutGrowth(*now), placeWithoutGrowth(*widget), arrow) <= 0;
  });
  std::vector<Rect> places;
  for (const DrawingBase* widget : ahead) places.push_back(placeWithoutGrowth(*widget));
  const auto way = nearestInDirection(placeWithoutGrowth(*now), places, arrow);
  if (!way) return false;
  m_widget = ahead[*way];
  m_widget->onEntered(arrow);
  return true;
}
