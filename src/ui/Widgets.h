#pragma once

#include "core/SceneLoader.h"

// Registers the widgets of the game's layouts with SceneLoader. Call it once, before loading a layout.
void registerWidgets();

// For functions that load other widgets: sets name, fill, place, size and visibility from the node.
template <class Widget>
Own<DrawingBase> withBaseInfo(Own<Widget> widget, const LayoutNode& node) {
  SceneLoader::setBaseInfo(*widget, node);
  return widget;
}
