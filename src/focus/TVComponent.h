#pragma once

#include <optional>
#include <string>

#include "engine/Input.h"
#include "focus/TVConfig.h"
#include "ui/Button.h"

// One widget that the remote can reach: where the arrow keys lead, how it looks while it holds the highlight,
// and what OK does.
//
// A record over a ListView stands for its rows.
struct TVComponent {
  Ref<DrawingBase> ownObj;
  // The widgets that the arrow keys lead to; a key without one does nothing.
  //
  // A link leads to the first record of the list that has the linked widget's componentID. One to a view that
  // scrolls and has no record, or one with the same ownObj as this, turns that view's pages instead.
  Ref<DrawingBase> leftObj, rightObj, upObj, downObj;
  TVConfig::Style componentStyle = TVConfig::MOVE_SCALE_PIC;
  int componentID = 0;
  std::string pressedFile{};  // shown while OK is pressed; without it the widget turns grey
  std::string chosenFile{};   // shown while the widget holds the highlight

  // In place of the widget's own click, once both are there: OK greys the button and calls the function.
  Ref<Button> certainBtn{};
  Handler<void()> certainFunc{};

  // Of a pad: the arrows and OK go here and do nothing else, also while the widget is hidden.
  Handler<void(Key)> onKey{};

  // Where the remote finds its own way.
  Ref<DrawingBase> page{};  // of a tab
  bool closes = false;      // the highlight begins here only when there is nothing else
  bool wasLit = false;      // it comes back here even if that has been switched off meanwhile

  // All four links at once. One to the widget itself leads nowhere.
  void lead(DrawingBase* left, DrawingBase* right, DrawingBase* up, DrawingBase* down) {
    leftObj = left, rightObj = right, upObj = up, downObj = down;
  }
  void leadOnlyTo(DrawingBase* other) { lead(other, other, other, other); }
};

// A record without links, with the looks that the widget names: its pictures, or a frame.
TVComponent recordByLook(DrawingBase& widget);
