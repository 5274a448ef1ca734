#pragma once

#include "core/DrawingBase.h"

// The remote among the widgets of a page, for what shows one page at a time.
class PageWalk {
 public:
  // None when the page has nothing to use.
  DrawingBase* litPart(const DrawingBase& page);
  // False when nothing more lies that way.
  bool onArrow(const DrawingBase& page, Arrow arrow);

 private:
  DrawingBase* widgetOn(const DrawingBase& page);

  Ref<DrawingBase> m_widget;
};
