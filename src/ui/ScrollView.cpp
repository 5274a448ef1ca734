#include "ui/ScrollView.h"

#include <algorithm>

#include "ui/UIConfig.h"

ScrollView::ScrollView(double x, double y, double w, double h, bool autoPositionChildren)
    : ScrollableNode(kVertical, UIConfig::current().scrollViewScrollBarWidth),
      m_autoPositionChildren(autoPositionChildren) {
  m_mainNode = addPart(make<Node>());
  setPos(x, y);
  setSize(w, h);
  setEventTouch(this, [](const Touch&) { return false; });
  setEventDrag(this, [this](const Touch& touch) {
    // Measures again: children may have been moved or resized after they were added.
    if (touch.action == kFingerDown && !m_scroller.isMarginRebounding()) update();
    m_scroller.onEventTouch(touch);
  });
}

void ScrollView::attach(Own<DrawingBase> child) {
  if (m_autoPositionChildren) {
    const Point end = pointAt(getViewLength(), 0);
    child->setAlign(kAlignTopLeft);
    child->setPos(end.x, end.y);
  }
  m_mainNode->addChild(std::move(child));
  update();
}

Own<DrawingBase> ScrollView::removeChild(DrawingBase* child) {
  Own<DrawingBase> removed = m_mainNode->removeChild(child);
  update();
  return removed;
}

void ScrollView::removeAllChildren() {
  m_mainNode->removeAllChildren();
  update();
}

double ScrollView::getViewLength() const {
  double length = 0;
  for (const DrawingBase* child : m_mainNode->getChildren())
    length = std::max(length, along(child->getUnalignPos()) + along(child->getSize()));
  return length;
}

void ScrollView::showOffset(double offset) {
  const Point place = pointAt(offset, 0);
  m_mainNode->setPos(place.x, place.y);
}

void ScrollView::onScroll(ScrollerStatus status, double offset) {
  ScrollableNode::onScroll(status, offset);
  if (!m_scroller.isMarginRebounding()) return m_reboundsTo.reset();
  if (!m_reboundsTo) {
    const bool isVertical = getDirection() == kVertical;
    m_reboundsTo = offset >= 0  ? (isVertical ? kAlignTop : kAlignLeft)
                   : isVertical ? kAlignBottom
                                : kAlignRight;
    m_marginCallback.call(kScrollerStatusStart, *m_reboundsTo);
  }
  if (status == kScrollerStatusStop) m_marginCallback.call(status, *m_reboundsTo);
}

void ScrollView::reviseSize() {
  const Point size = getSize();
  m_mainNode->setSize(size.x, size.y);
  ScrollableNode::reviseSize();
}
