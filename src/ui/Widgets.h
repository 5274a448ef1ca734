#pragma once

#include "core/SceneLoader.h"

// Registers the widgets of the game's layouts with SceneLoader. Call it once, before loading a layout.
void registerWidgets();

// Gives a new widget the name, place, size and visibility of its layout node.
template <class Widget>
Own<DrawingBase> withBaseInfo(Own<Widget> widget, const LayoutNode& node) {
  SceneLoader::setBaseInfo(*widget, node);
  return widget;
}
