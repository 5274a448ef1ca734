#pragma once

#include <vector>

#include "core/DrawingBase.h"

// Finds the widget that an arrow leads to when the TVComponent has no link for the arrow.

// The widgets inside the root that OK or the arrows can use, in the order of the tree.
std::vector<DrawingBase*> usableWidgets(const DrawingBase& root);
// Those of usableWidgets() that are visible.
std::vector<DrawingBase*> shownWidgets(const DrawingBase& root);

// The widget's place on the screen, without the growth that the highlight gives it.
Rect placeWithoutGrowth(const DrawingBase& widget);
// How far `place` is ahead of `start` in the arrow's direction, from centre to centre. Negative if behind.
double distanceAhead(const Rect& start, const Rect& place, Arrow arrow);
// Returns the index of the place that an arrow leads to: the nearest in the same row or column, else the
// nearest diagonally, else the farthest behind (wrapping round). nullopt if all are level with the start.
std::optional<size_t> nearestInDirection(const Rect& start, const std::vector<Rect>& places, Arrow arrow);
