#pragma once

#include "core/DrawingBase.h"
#include "core/System.h"

enum class Adapt { Both, NotDownwards, NotSideways };

// Moves a control that was placed for the design's size, so that its centre has the same relative position on
// a wider or taller screen.
inline void makeTheControlAdaptResolution(DrawingBase& control, Adapt axes = Adapt::Both) {
  const double wider =
      axes == Adapt::NotSideways ? 1 : System::getScreenScaleWidth() / System::getLayoutWidth();
  const double taller =
      axes == Adapt::NotDownwards ? 1 : System::getScreenScaleHeight() / System::getLayoutHeight();
  const Point place = control.getPos(), size = control.getSize();
  control.setPos(place.x * wider + size.x * (wider - 1) / 2, place.y * taller + size.y * (taller - 1) / 2);
}
