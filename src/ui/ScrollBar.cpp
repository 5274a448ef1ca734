#include "ui/ScrollBar.h"

#include <algorithm>

namespace {
constexpr int kBarSlot = 0;
}

ScrollBar::ScrollBar(Direction direction, double width)
    : Image(UIConfig::current().scrollBarImage, std::nullopt, kFilterLinear,
            direction == kVertical ? NinePatch{2, 2, 4, 4} : NinePatch{4, 4, 2, 2}),
      m_direction(direction) {
  setAlign(direction == kVertical ? kAlignTopRight : kAlignBottomLeft);
  setLevel(1);
  setVisible(false);
  setWidth(width);
}

void ScrollBar::setWidth(double width) {
  if (m_direction == kVertical)
    setSize(width, std::nullopt);
  else
    setSize(std::nullopt, width);
}

void ScrollBar::setScrollPos(double frameStart, double frameLength, double viewLength, double offset) {
  const double smallest = tuning.smallestLength;
  double length = frameLength * frameLength / viewLength;
  double start = -offset / viewLength * frameLength;
  // When the content is pulled past an end, the bar shrinks there.
  if (start < 0) {
    length = std::max(length + start, smallest);
    start = 0;
  } else if (start + length > frameLength) {
    length = std::max(frameLength - start, smallest);
    start = frameLength - length;
  }
  if (m_direction == kVertical) {
    setPos(0, frameStart + start);
    setSize(std::nullopt, length);
  } else {
    setPos(frameStart + start, 0);
    setSize(length, std::nullopt);
  }
  removeProp(kBarSlot);
  setVisible(true);
}

void ScrollBar::fadeOut() {
  removeProp(kBarSlot);
  addPropTransparency(kBarSlot, kAnimNormal, tuning.invisibleTime, 0, 1, 0);
}
