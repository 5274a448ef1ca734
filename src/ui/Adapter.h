#pragma once

#include <unordered_map>
#include <utility>
#include <vector>

#include "ui/Button.h"

// A row of a list.
class RowView : public Node {
 public:
  Ref<Button> textBtn;  // the button that the highlight goes to first; by default, the leftmost one
  Ref<DrawingBase> bg;  // a MahjongListView shows it only in the row that was touched last

  // Does what a tap on the row does.
  void onOk() override;
  bool takesOk() const override;
  bool hasRoomRound(const DrawingBase& child) const override { return child.getSize().y < getSize().y; }
};

class TableView;

// Makes the rows of a list and keeps them, so that a row that scrolls out of view comes back as it was. Items
// are numbered from 1.
class Adapter {
 public:
  virtual ~Adapter() = default;

  virtual int getCount() const = 0;
  // The item's row, made when it is first asked for.
  RowView* getView(int index);
  // Makes all rows now, so that none is made while the list scrolls.
  void perloadAll();

 protected:
  virtual Own<RowView> makeView(int index) = 0;
  virtual bool keepsRows() const { return true; }
  // Call these after the data has changed.
  void dataAppended();
  void dataChanged();
  void itemChanged(int index);

 private:
  friend class TableView;
  // The TableView owns a row while the row is shown.
  Own<RowView> lend(int index);
  void takeBack(int index, Own<RowView> view);

  struct Row {
    RowView* view;
    Own<RowView> kept;
  };
  std::unordered_map<int, Row> m_rows;
  Ref<TableView> m_table;
};

// Makes a View from each item.
template <class View, class Item>
class CacheAdapter : public Adapter {
 public:
  explicit CacheAdapter(std::vector<Item> data) : m_data(std::move(data)) {}

  int getCount() const override { return int(m_data.size()); }
  const std::vector<Item>& getData() const { return m_data; }

  void appendData(const std::vector<Item>& data) {
    m_data.insert(m_data.end(), data.begin(), data.end());
    dataAppended();
  }
  void changeData(std::vector<Item> data) {
    m_data = std::move(data);
    dataChanged();
  }
  // Does nothing for an index out of range.
  void updateData(int index, Item item) {
    if (index < 1 || index > getCount()) return;
    m_data[index - 1] = std::move(item);
    itemChanged(index);
  }

 protected:
  Own<RowView> makeView(int index) override { return make<View>(m_data[index - 1]); }

 private:
  std::vector<Item> m_data;
};

// For very long lists: a row is deleted when it scrolls out of view, and made again when it comes back.
template <class View, class Item>
class PlainAdapter : public CacheAdapter<View, Item> {
 public:
  using CacheAdapter<View, Item>::CacheAdapter;

 protected:
  bool keepsRows() const override { return false; }
};
