#pragma once

#include "core/SceneLoader.h"

// Makes the layout loader know the widgets of the game's layouts. Once, before the first layout.
void registerWidgets();

// For whoever teaches it another: what every node says of its widget.
template <class Widget>
Own<DrawingBase> withBaseInfo(Own<Widget> widget, const LayoutNode& node) {
  SceneLoader::setBaseInfo(*widget, node);
  return widget;
}
