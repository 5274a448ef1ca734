#pragma once

#include <vector>

#include "core/DrawingBase.h"

// Where the arrows lead when nobody has written it down.

// What OK or the arrows can use under the root, in the order of the tree.
std::vector<DrawingBase*> usableWidgets(const DrawingBase& root);
// The same, less what is hidden under the root.
std::vector<DrawingBase*> shownWidgets(const DrawingBase& root);

// Where a widget stands on the screen, whether or not it has grown.
Rect standOf(const DrawingBase& widget);
// How far a place lies ahead of another, from middle to middle; below 0 behind it.
double aheadOf(const Rect& start, const Rect& place, Arrow arrow);
// Which of the places an arrow leads to: the nearest in the row or column, else the nearest aslant, else the
// farthest on the other side, as if round the screen. None when all lie level with the start.
std::optional<size_t> wayFrom(const Rect& start, const std::vector<Rect>& places, Arrow arrow);
