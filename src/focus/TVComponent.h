#pragma once

#include <optional>
#include <string>

#include "engine/Input.h"
#include "focus/TVConfig.h"
#include "ui/Button.h"

// One widget that the remote can reach: where the arrow keys lead, how it looks while it holds the highlight,
// and what OK does.
//
// A ListView has one record for all its rows.
struct TVComponent {
  Ref<DrawingBase> ownObj;
  // The widgets that the arrows lead to. An arrow without a link leads nowhere, unless the list has `root`.
  // A link to a view without a record scrolls that view by a page, and the highlight stays. An up or down
  // link from a view to itself scrolls the view too.
  Ref<DrawingBase> leftObj, rightObj, upObj, downObj;
  TVConfig::Style componentStyle = TVConfig::MOVE_SCALE_PIC;
  int componentID = 0;
  std::string pressedFile{};  // shown while OK is pressed; without it the widget turns grey
  std::string chosenFile{};   // shown while the widget holds the highlight

  // If both are set, OK greys certainBtn and calls certainFunc instead of clicking the widget.
  Ref<Button> certainBtn{};
  Handler<void()> certainFunc{};

  // For the table's pad: if set, the arrows and OK only call this function, even while the widget is hidden.
  Handler<void(Key)> onKey{};

  Ref<DrawingBase> page{};      // a tab's page, set by Tabs
  bool isCloseButton = false;   // the highlight prefers others, unless this is the defaultObject
  bool wasHighlighted = false;  // if so, a defaultObject gets the highlight back even while disabled

  // Sets all four links. A link to the widget itself keeps the highlight here.
  void setLinks(DrawingBase* left, DrawingBase* right, DrawingBase* up, DrawingBase* down) {
    leftObj = left, rightObj = right, upObj = up, downObj = down;
  }
  void setAllLinks(DrawingBase* other) { setLinks(other, other, other, other); }
};

// Makes a record without links. The highlight shows the widget's `_chosen` picture or, without one, a frame.
TVComponent makeRecord(DrawingBase& widget);
