#include "ui/ScrollableNode.h"

#include <algorithm>

namespace {
// What stays in view when a page is turned: a line of text that the frame's edge may have cut.
constexpr double kKeptInView = 48;
}  // namespace

ScrollableNode::ScrollableNode(Direction direction, double scrollBarWidth)
    : m_scroller(direction, [this](ScrollerStatus status, double offset) { onScroll(status, offset); }),
      m_direction(direction),
      m_scrollBarWidth(scrollBarWidth) {}

void ScrollableNode::setDirection(Direction direction) {
  if (direction == m_direction) return;
  m_direction = direction;
  m_scroller.setDirection(direction);
  removeScrollBar();
  m_scroller.reset();
  update();
}

void ScrollableNode::setScrollBarWidth(double width) {
  m_scrollBarWidth = width;
  update();
}

void ScrollableNode::keepScrollBar() {
  m_barStays = true;
  update();
}

void ScrollableNode::update() {
  m_scroller.setLengths(getFrameLength(), getViewLength(), getUnitLength());
  const bool wantsBar = m_scrollBarWidth >= 1 && canScroll();
  if (!wantsBar) {
    removeScrollBar();
  } else if (m_scrollBar) {
    m_scrollBar->setWidth(m_scrollBarWidth);
  } else {
    m_scrollBar = addPart(make<ScrollBar>(m_direction, m_scrollBarWidth));
  }
  if (m_scrollBar && m_barStays) m_scrollBar->setScrollPos(getFrameLength(), getViewLength(), getOffset());
  showOffset(getOffset());
}

void ScrollableNode::removeScrollBar() {
  if (m_scrollBar) Node::removeChild(m_scrollBar.get());
}

void ScrollableNode::onScroll(ScrollerStatus status, double offset) {
  if (m_scrollBar) {
    m_scrollBar->setScrollPos(getFrameLength(), getViewLength(), offset);
    if (status == kScrollerStatusStop && !m_barStays) m_scrollBar->fadeOut();
  }
  showOffset(offset);
}

void ScrollableNode::turnPage(bool onward) {
  update();
  if (!canScroll()) return;
  const double frame = getFrameLength();
  const double page = std::max(frame - kKeptInView, frame / 2);
  m_scroller.glideTo(m_scroller.destination() + (onward ? -page : page));
}

void ScrollableNode::setVisible(bool visible) {
  m_scroller.stop();
  Node::setVisible(visible);
  if (m_scrollBar) m_scrollBar->setVisible(m_barStays);
}

void ScrollableNode::reviseSize() {
  Node::reviseSize();
  update();
}

std::optional<Rect> ScrollableNode::window() const {
  const Point size = getSize();
  return Rect{0, 0, size.x, size.y};
}
