#include "widgets/TabView.h"

#include <algorithm>
#include <cmath>
#include <utility>

TabView::TabView(double x, double y, double w, double h) : ScrollView(x, y, w, h) {
  setScrollBarWidth(0);
}

DrawingBase* TabView::getTab(int index) const {
  const std::vector<DrawingBase*> tabs = getChildren();
  return index >= 1 && index <= int(tabs.size()) ? tabs[index - 1] : nullptr;
}

std::optional<int> TabView::getTabIndex(const DrawingBase* tab) const {
  const std::vector<DrawingBase*> tabs = getChildren();
  const auto found = std::ranges::find(tabs, tab);
  return found == tabs.end() ? std::nullopt : std::optional(int(found - tabs.begin()) + 1);
}

void TabView::setDirection(Direction direction) {
  if (direction != getDirection()) m_curIndex = 1;
  ScrollView::setDirection(direction);
}

int TabView::indexAt(double offset) const {
  return canScroll() ? int(std::lround(-offset / getFrameLength())) + 1 : 1;
}

DrawingBase* TabView::highlightTarget() {
  const DrawingBase* tab = getTab(nextIndex());
  DrawingBase* widget = tab ? m_walk.highlightTarget(*tab) : nullptr;
  return widget ? widget : this;
}

bool TabView::onArrow(Arrow arrow) {
  const DrawingBase* tab = getTab(nextIndex());
  if (tab && m_walk.onArrow(*tab, arrow)) return true;
  const int next = nextIndex() + (arrow.onward ? 1 : -1);
  if (arrow.axis != getDirection() || !getTab(next)) return false;
  m_scroller.glideTo(-(next - 1) * getFrameLength());
  return true;
}

// Also places the tabs, since their number, the view's size or its scrolling direction may have changed.
void TabView::showOffset(double offset) {
  if (!canScroll()) m_curIndex = 1;
  int before = 0;
  for (DrawingBase* tab : getChildren()) {
    const Point place = pointAt(before++ * getFrameLength(), 0);
    tab->setPos(place.x, place.y);
  }
  ScrollView::showOffset(offset);
}

void TabView::onScroll(ScrollerStatus status, double offset) {
  ScrollView::onScroll(status, offset);
  if (status != kScrollerStatusStop) return;
  const int previous = std::exchange(m_curIndex, indexAt(offset));
  m_tabChangedCallback.call(indexAt(offset), previous);
}

// Keeps the current tab in view.
void TabView::reviseSize() {
  const int shown = m_curIndex;
  ScrollView::reviseSize();
  if (canScroll()) m_scroller.jumpTo(-(shown - 1) * getFrameLength());
}
