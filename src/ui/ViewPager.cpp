#include "ui/ViewPager.h"

#include <algorithm>
#include <utility>

#include "ui/UIConfig.h"

ViewPager::ViewPager(double x, double y, double w, double h)
    : TableView(x, y, w, h, {.autoAlignToItemEdge = true}) {
  setScrollBarWidth(UIConfig::current().viewPagerScrollBarWidth);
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
