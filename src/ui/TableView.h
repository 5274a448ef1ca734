#pragma once

#include <algorithm>
#include <map>
#include <memory>

#include "ui/Adapter.h"
#include "ui/ScrollableNode.h"

// A list of any length that has only the rows in view, and one more. The adapter makes the rows; all are as
// large as the first.
class TableView : public ScrollableNode {
 public:
  struct Settings {
    bool autoAlignToItemEdge = false;  // only whole rows show, and scrolling rests on their edges
    bool isMultiItem = false;          // as many items stand side by side as fit
  };
  TableView(double x, double y, double w, double h, Settings settings,
            const UIConfig::List& defaults = UIConfig::current().tableView);

  // Shows the adapter's rows from the start. None empties the list.
  void setAdapter(std::unique_ptr<Adapter> adapter);
  Adapter* getAdapter() const { return m_adapter.get(); }
  int getCount() const { return m_adapter ? m_adapter->getCount() : 0; }

  // Stands in the rows' place while there are none, and says why: see FillList.h. Its own words are for a
  // list that is empty.
  Ref<Text> note;

  void setMaxClickOffset(double offset) { m_maxClickOffset = offset; }
  void setOnItemClick(const Object* owner, std::function<void(RowView& view, int index)> func) {
    m_itemEventCallback = {owner, std::move(func)};
  }
  bool hasItemClick() const { return bool(m_itemEventCallback); }
  // At every step of scrolling: the first item that has a row now, and how many have one.
  using OnScroll = void(ScrollerStatus status, int firstItem, int rows);
  void setOnScroll(const Object* owner, std::function<OnScroll> func) {
    m_scrollCallback = {owner, std::move(func)};
  }
  void setDirection(Direction direction) override;
  std::optional<Rect> window() const override;

  // At once, so that the item is the first in view, as far as the list's end allows.
  void setShowingIndex(int index);
  // So that the item is in view with one more behind it: where the remote's highlight goes.
  void setShowIndex(int index);
  // Of the items that show whole, the one nearest to this.
  int nearestInView(int index) const;

  // The remote walks the rows, and the buttons of a row that has several.
  int currentListIndex = 1;  // the row that holds or last held the highlight
  bool isUsable() const override { return getCount() > 0; }
  DrawingBase* litPart() override;
  bool onArrow(Arrow arrow) override;
  void onEntered(Arrow arrow) override;
  void bringIntoView(const DrawingBase&) override {}  // its rows walk in view
  bool hasRoomRound(const DrawingBase&) const override { return false; }
  // What a tap on the row does.
  void clickItem(RowView& view);

 protected:
  void onClose() override;
  virtual void onEventDrag(const Touch& touch);
  // The item under a point of the screen; 0 when there is none.
  int itemAt(double x, double y) const;
  const std::map<int, RowView*>& views() const { return m_views; }

  double getFrameLength() const override;
  double getViewLength() const override;
  double getUnitLength() const override;
  void showOffset(double offset) override;
  void onScroll(ScrollerStatus status, double offset) override;
  // Other data or another adapter: the list begins anew.
  virtual void onChangeData();
  void reviseSize() override;

 private:
  friend class Adapter;
  void onAppendData();
  void onUpdateData();
  void releaseView(int index);
  void releaseAllViews();

  RowView* currentRow() const { return m_adapter ? m_adapter->getView(currentListIndex) : nullptr; }
  bool moveInRow(bool onward);

  void measure();
  int lines() const;
  double wholeItems(double length) const;
  int linesInView() const { return std::max(1, int(wholeItems(getFrameLength()))); }
  Point frameOffset() const;  // along, across

  Settings m_settings;
  std::unique_ptr<Adapter> m_adapter;
  std::map<int, RowView*> m_views;  // by item; children of the table
  double m_itemLength = 0, m_itemEdgeLength = 0;
  int m_nItemsPerLine = 1;
  std::optional<size_t> m_column;  // which of a row's buttons, once an arrow has chosen one

  double m_maxClickOffset;
  Point m_press;
  Handler<void(RowView&, int)> m_itemEventCallback;
  Handler<OnScroll> m_scrollCallback;
};

// The list of the screens: one item below the other.
class ListView : public TableView {
 public:
  ListView(double x, double y, double w, double h)
      : TableView(x, y, w, h, {}, UIConfig::current().listView) {}
};

class GridView : public TableView {
 public:
  GridView(double x, double y, double w, double h) : TableView(x, y, w, h, {.isMultiItem = true}) {}
};

// Lights the background of the row that a finger touched last.
class MahjongListView : public ListView {
 public:
  using ListView::ListView;

 protected:
  void onEventDrag(const Touch& touch) override;
};
