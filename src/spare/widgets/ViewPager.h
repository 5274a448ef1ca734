#pragma once

#include "ui/TableView.h"
#include "widgets/PageWalk.h"

// A list from left to right whose items are whole pages, numbered from 0.
class ViewPager : public TableView {
 public:
  ViewPager(double x, double y, double w, double h);

  // Shows the page at once, without scrolling. An index beyond the end shows the last page.
  void setPage(int pageIndex);
  int getCurPage() const { return m_curPage; }
  void setOnPageChanged(const Object* owner, std::function<void(int page, int previous)> func) {
    m_pageChangedCallback = {owner, std::move(func)};
  }

  DrawingBase* highlightTarget() override;
  // Turns the page if it has no more widgets in the arrow's direction.
  bool onArrow(Arrow arrow) override;
  void onEntered(Arrow) override {}

 protected:
  void onChangeData() override;

 private:
  using TableView::setOnScroll;  // private, since the pager itself needs the listener
  void restOn(int page);
  RowView* page() const { return getAdapter() ? getAdapter()->getView(m_curPage + 1) : nullptr; }

  int m_curPage = 0;
  PageWalk m_walk;
  Handler<void(int, int)> m_pageChangedCallback;
};
