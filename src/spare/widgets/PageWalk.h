#pragma once

#include "core/DrawingBase.h"

// Moves the highlight among the widgets of a page, for widgets that show one page at a time.
class PageWalk {
 public:
  // Returns what to highlight on the page, or nullptr if nothing there can be used.
  DrawingBase* highlightTarget(const DrawingBase& page);
  // Returns false if no widget lies in that direction.
  bool onArrow(const DrawingBase& page, Arrow arrow);

 private:
  DrawingBase* widgetOn(const DrawingBase& page);

  Ref<DrawingBase> m_widget;
};
