#include "widgets/ViewPager.h"

#include <algorithm>
#include <utility>

ViewPager::ViewPager(double x, double y, double w, double h)
    : TableView(x, y, w, h, {.autoAlignToItemEdge = true}, UIConfig::current().viewPager) {
  setDirection(kHorizontal);
  setOnScroll(this, [this](ScrollerStatus status, int firstItem, int) {
    if (status == kScrollerStatusStop) restOn(firstItem - 1);
  });
}

void ViewPager::setPage(int pageIndex) {
  if (pageIndex >= 0 && pageIndex != m_curPage) setShowingIndex(std::min(pageIndex, getCount()) + 1);
}

void ViewPager::onChangeData() {
  TableView::onChangeData();
  restOn(0);
}

void ViewPager::restOn(int page) {
  const int previous = std::exchange(m_curPage, page);
  if (page != previous) m_pageChangedCallback.call(page, previous);
}

DrawingBase* ViewPager::highlightTarget() {
  if (!page()) return nullptr;
  DrawingBase* widget = m_walk.highlightTarget(*page());
  return widget ? widget : this;
}

bool ViewPager::onArrow(Arrow arrow) {
  if (page() && m_walk.onArrow(*page(), arrow)) return true;
  const int next = m_curPage + (arrow.onward ? 1 : -1);
  if (arrow.axis != getDirection() || next < 0 || next >= getCount()) return false;
  setPage(next);
  return m_curPage == next;  // false if all pages fit into the view, so that the list cannot scroll
}
