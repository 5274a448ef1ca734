#pragma once

#include <vector>

#include "focus/TVComponent.h"

// How the remote finds its own way where nobody has written one down.

// The widgets under the root that OK or the arrows can use, in the order of the tree: buttons with a click,
// edit fields, sliders, lists, check boxes, radio buttons, switches, and tab views as a whole.
std::vector<DrawingBase*> usableWidgets(const DrawingBase& root);

// Those of a list's row that show, from left to right.
std::vector<DrawingBase*> buttonsOfRow(const DrawingBase& row);

// A record without links. Its pictures are found by name: `x_chosen.png` and `x_pressed.png` beside `x.png`;
// a widget without them gets a frame.
TVComponent recordByLook(DrawingBase& widget);

// Which of the places an arrow leads to: the nearest in the row or column, else the nearest aslant, else the
// farthest on the other side, as if round the screen. None when all lie level with the start.
std::optional<size_t> wayFrom(const Rect& start, const std::vector<Rect>& places, bool vertical, bool onward);
