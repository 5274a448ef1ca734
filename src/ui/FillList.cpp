#include "ui/FillList.h"

namespace {
class MadeRows : public Adapter {
 public:
  MadeRows(int count, std::function<Own<RowView>(int)> makeRow)
      : m_count(count), m_makeRow(std::move(makeRow)) {}
  int getCount() const override { return m_count; }

 private:
  Own<RowView> makeView(int index) override { return m_makeRow(index - 1); }

  int m_count;
  std::function<Own<RowView>(int)> m_makeRow;
};
}  // namespace

void fillList(TableView& list, DrawingBase* emptyText, int count,
              std::function<Own<RowView>(int index)> makeRow) {
  const int first = list.nearestInView(1);
  list.setAdapter(std::make_unique<MadeRows>(count, std::move(makeRow)));
  list.setShowingIndex(first);
  list.keepScrollBar();
  if (emptyText) emptyText->setVisible(count == 0);
}
