#pragma once

#include "data/ItemManager.h"
#include "dialogs/FullScreenWindow.h"
#include "ui/TableView.h"

// One of the own items: its picture, what it is, how many are left and until when.
class PropsListItem : public RowView {
 public:
  explicit PropsListItem(const Prop& prop);
};

// The own items, asked for when it opens.
class PropsWindow : public FullScreenWindow {
 public:
  PropsWindow();

 private:
  void showProps();

  ListView* m_list;
};
