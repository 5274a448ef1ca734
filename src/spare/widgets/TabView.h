#pragma once

#include "ui/ScrollView.h"
#include "widgets/PageWalk.h"

// The children are the tabs, numbered from 1 and getFrameLength() apart. Scrolling always stops at a tab.
class TabView : public ScrollView {
 public:
  TabView(double x, double y, double w, double h);

  DrawingBase* getTab(int index) const;
  std::optional<int> getTabIndex(const DrawingBase* tab) const;
  int getCurIndex() const { return m_curIndex; }
  void setDirection(Direction direction) override;
  bool isUsable() const override { return getTab(1); }
  DrawingBase* highlightTarget() override;
  // If the tab has no more widgets in the arrow's direction, scrolls to the next tab in that direction.
  bool onArrow(Arrow arrow) override;
  void bringIntoView(const DrawingBase&) override {}
  // `func` is called whenever scrolling stops, even on the same tab.
  void setTabChangedCallback(const Object* owner, std::function<void(int index, int previous)> func) {
    m_tabChangedCallback = {owner, std::move(func)};
  }

 protected:
  double getViewLength() const override { return double(getChildren().size()) * getFrameLength(); }
  double getUnitLength() const override { return getFrameLength(); }
  void showOffset(double offset) override;
  void onScroll(ScrollerStatus status, double offset) override;
  void reviseSize() override;

 private:
  int indexAt(double offset) const;
  // The tab that is shown or being scrolled to.
  int nextIndex() const { return indexAt(m_scroller.destination()); }

  int m_curIndex = 1;
  PageWalk m_walk;
  Handler<void(int, int)> m_tabChangedCallback;
};
