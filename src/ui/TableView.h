#pragma once

#include <algorithm>
#include <map>
#include <memory>

#include "ui/Adapter.h"
#include "ui/ScrollableNode.h"

// A list of any length. Only rows in view, or just below it, are children of the list. The adapter makes the
// rows; all have the size of the first.
class TableView : public ScrollableNode {
 public:
  struct Settings {
    bool autoAlignToItemEdge = false;  // only whole rows show, and scrolling stops at their edges
    bool isMultiItem = false;          // as many items stand side by side as fit
  };
  TableView(double x, double y, double w, double h, Settings settings,
            const UIConfig::List& defaults = UIConfig::current().tableView);

  // Shows the adapter's rows from the start. nullptr empties the list.
  void setAdapter(std::unique_ptr<Adapter> adapter);
  Adapter* getAdapter() const { return m_adapter.get(); }
  int getCount() const { return m_adapter ? m_adapter->getCount() : 0; }

  // Shown while the list has no rows. Its text is for an empty list; awaitRows() changes it while loading.
  Ref<Text> note;

  void setMaxClickOffset(double offset) { m_maxClickOffset = offset; }
  void setOnItemClick(const Object* owner, std::function<void(RowView& view, int index)> func) {
    m_itemEventCallback = {owner, std::move(func)};
  }
  bool hasItemClick() const { return bool(m_itemEventCallback); }
  // Called at every step of scrolling, with the first item that has a row and the number of rows.
  using OnScroll = void(ScrollerStatus status, int firstItem, int rows);
  void setOnScroll(const Object* owner, std::function<OnScroll> func) {
    m_scrollCallback = {owner, std::move(func)};
  }
  void setDirection(Direction direction) override;
  std::optional<Rect> childClip() const override;

  // Scrolls at once, so that the item is the first in view, as far as the list's end allows.
  void setShowingIndex(int index);
  // Scrolls so that the item and the one after it are in view. Used when the highlight moves to it.
  void setShowIndex(int index);
  // Returns the item nearest to `index` that is wholly in view.
  int nearestInView(int index) const;

  int currentListIndex = 1;  // the row that holds or last held the highlight
  bool isUsable() const override { return getCount() > 0; }
  DrawingBase* highlightTarget() override;
  // Moves the highlight to another row, or between the buttons of one row.
  bool onArrow(Arrow arrow) override;
  void onEntered(Arrow arrow) override;
  void bringIntoView(const DrawingBase&) override {}  // onArrow() keeps the row in view
  bool hasRoomRound(const DrawingBase&) const override { return false; }
  // Does what a tap on the row does.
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
  // Called for new data or a new adapter: the list starts from the top again.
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
  Point frameOffset() const;  // where the unscrolled rows begin: x along the list, y across it

  Settings m_settings;
  std::unique_ptr<Adapter> m_adapter;
  std::map<int, RowView*> m_views;  // by item; children of this list
  double m_itemLength = 0, m_itemEdgeLength = 0;
  int m_nItemsPerLine = 1;
  std::optional<size_t> m_column;  // index of the highlighted button in a row, once an arrow has chosen one

  double m_maxClickOffset;
  Point m_press;
  Handler<void(RowView&, int)> m_itemEventCallback;
  Handler<OnScroll> m_scrollCallback;
};

// The usual list: one item below the other.
class ListView : public TableView {
 public:
  ListView(double x, double y, double w, double h)
      : TableView(x, y, w, h, {}, UIConfig::current().listView) {}
};

class GridView : public TableView {
 public:
  GridView(double x, double y, double w, double h) : TableView(x, y, w, h, {.isMultiItem = true}) {}
};

// Shows the background of the row that was touched last.
class MahjongListView : public ListView {
 public:
  using ListView::ListView;

 protected:
  void onEventDrag(const Touch& touch) override;
};
