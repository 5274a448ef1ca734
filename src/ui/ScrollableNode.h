#pragma once

#include "ui/ScrollBar.h"
#include "ui/Scroller.h"

// A frame over content that may be longer than the frame.
//
// A derived class returns the length of its content, places the content by the offset, and calls update()
// whenever a length has changed.
class ScrollableNode : public Node {
 public:
  ScrollableNode(Direction direction, double scrollBarWidth);

  virtual void setDirection(Direction direction);
  Direction getDirection() const { return m_direction; }
  void setScrollBarWidth(double width);  // below 1: no bar
  // For content that is read page by page. The bar never fades, so that a player with a remote sees that
  // there is more. Lines that the frame cuts are hidden while nothing moves.
  void keepScrollBar();

  double getOffset() const { return m_scroller.getOffset(); }
  bool canScroll() const { return m_scroller.canScroll(); }
  // Scrolls one page on or back. It stops at the edge of a line and skips no line.
  void turnPage(bool onward) override;
  void bringIntoView(const DrawingBase& part) override;
  // Jumps to an end, without gliding.
  void gotoTop() { m_scroller.jumpTo(0); }
  void gotoBottom() { m_scroller.jumpTo(-getViewLength()); }
  void stop() { m_scroller.stop(); }

  // Callers may change the `tuning` of both. getScrollBar() returns nullptr if nothing can scroll.
  Scroller& getScroller() { return m_scroller; }
  ScrollBar* getScrollBar() const { return m_scrollBar.get(); }

  void setVisible(bool visible) override;
  std::optional<Rect> childClip() const override;
  std::optional<Rect> highlightArea() const override { return childClip(); }
  bool takesOk() const override { return false; }

 protected:
  // A closed object may stay in memory for a while, so its scrolling is stopped here.
  void onClose() override {
    m_scroller.setLengths(0, 0, 1);
    Node::onClose();
  }

  virtual double getFrameLength() const { return along(getSize()); }
  virtual double getViewLength() const = 0;
  virtual double getUnitLength() const { return 1; }
  virtual void showOffset(double offset) = 0;
  // Called at every step of the scroller. An override calls the base's version first.
  virtual void onScroll(ScrollerStatus status, double offset);

  double along(Point point) const { return m_direction == kVertical ? point.y : point.x; }
  double across(Point point) const { return m_direction == kVertical ? point.x : point.y; }
  Point pointAt(double along, double across) const {
    return m_direction == kVertical ? Point{across, along} : Point{along, across};
  }

  // Adds a child to the frame itself, even if a derived class adds other children to its content.
  template <class T>
  T* addPart(Own<T> part) {
    T* added = part.get();
    Node::attach(castOwn<DrawingBase>(std::move(part)));
    return added;
  }

  void update();
  void reviseSize() override;

  Scroller m_scroller;

 private:
  std::vector<DrawingBase*> content() const;
  std::vector<Rect> lines() const;
  void hideCutLines(bool hide);
  void placeScrollBar();
  void removeScrollBar();

  Direction m_direction;
  double m_scrollBarWidth;
  bool m_barStays = false;
  Ref<ScrollBar> m_scrollBar;
};
