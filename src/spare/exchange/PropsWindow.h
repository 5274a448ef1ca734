#pragma once

#include "data/ItemManager.h"
#include "dialogs/FullScreenWindow.h"
#include "ui/TableView.h"

// One of the player's items: its picture, what it is, how many are left and when they expire.
class PropsListItem : public RowView {
 public:
  explicit PropsListItem(const Prop& prop);
};

// The player's items, requested when the window opens.
class PropsWindow : public FullScreenWindow {
 public:
  PropsWindow();

 private:
  void showProps();

  ListView* m_list;
};
