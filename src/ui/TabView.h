#pragma once

#include "ui/ScrollView.h"

// Its children are its tabs: they stand one frame apart, numbered from 1, and scrolling rests on one of them.
class TabView : public ScrollView {
 public:
  TabView(double x, double y, double w, double h);

  DrawingBase* getTab(int index) const;
  std::optional<int> getTabIndex(const DrawingBase* tab) const;
  int getCurIndex() const { return m_curIndex; }
  void setDirection(Direction direction) override;
  // To the next tab or the one before, as the remote does it. False when there is none.
  bool turnTab(bool onward);
  // At every stop, also when it is on the same tab.
  void setTabChangedCallback(const Object* owner, std::function<void(int index, int previous)> func) {
    m_tabChangedCallback = {owner, std::move(func)};
  }

 protected:
  double getViewLength() const override { return double(getChildren().size()) * getFrameLength(); }
  double getUnitLength() const override { return getFrameLength(); }
  void showOffset(double offset) override;
  void onScroll(ScrollerStatus status, double offset) override;

 private:
  int indexAt(double offset) const;

  int m_curIndex = 1;
  Handler<void(int, int)> m_tabChangedCallback;
};
