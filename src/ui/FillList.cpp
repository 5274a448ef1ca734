#include "ui/FillList.h"

#include "core/Anim.h"
#include "ui/Looks.h"

namespace {
constexpr const char *kLoading = "正在努力为您加载...", *kMissed = "获取数据失败!", *kAskAgain = "重新加载";
constexpr double kLoadTimeout = 16000;  // milliseconds; the request has timed out by then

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

// Shows that no rows arrived. It is as large as the list, so that its text is in the middle.
class MissedRow : public RowView {
 public:
  MissedRow(TableView& list, const std::function<void()>& ask) {
    constexpr double kWidth = 220, kHeight = 92, kLine = 52;
    const Point size = list.getSize();
    setSize(size.x, size.y);
    const double top = (size.y - kLine - kHeight) / 2;
    addChild(Looks::text(kMissed, Looks::kTextSize, Looks::kSage, {0, top, size.x, kLine}, kAlignCenter));
    Button* button = addChild(make<Button>("Common/button.png"));
    button->setName("askAgain");
    button->setSize(kWidth, kHeight);
    button->setPos((size.x - kWidth) / 2, top + kLine);
    button->setOnAction(this, [&list, ask] { awaitRows(list, ask); });
    Looks::label(*button, kAskAgain, Looks::kTextSize);
  }
};

// Has no rows while the list waits for them. After miss() it has a single MissedRow.
class PendingRows : public Adapter {
 public:
  PendingRows(TableView& list, std::function<void()> ask, std::string note)
      : noteOfNone(std::move(note)),
        m_list(list),
        m_ask(std::move(ask)),
        m_giveUp(callAfter(kLoadTimeout, &list, [&list] { failRows(list); })) {}
  int getCount() const override { return m_isMissed; }
  void miss() {
    m_isMissed = true;
    dataChanged();
  }

  const std::string noteOfNone;

 private:
  Own<RowView> makeView(int) override { return make<MissedRow>(m_list, m_ask); }

  TableView& m_list;
  std::function<void()> m_ask;
  TimerAnim m_giveUp;
  bool m_isMissed = false;
};

PendingRows* pendingRows(const TableView& list) {
  return dynamic_cast<PendingRows*>(list.getAdapter());
}
}  // namespace

void fillList(TableView& list, int count, std::function<Own<RowView>(int index)> makeRow) {
  if (list.note) {
    if (const PendingRows* before = pendingRows(list)) list.note->setText(before->noteOfNone);
    list.note->removeProp(Looks::kDelaySlot);
    list.note->setVisible(count == 0);
  }
  const int first = list.nearestInView(1);
  list.setAdapter(std::make_unique<MadeRows>(count, std::move(makeRow)));
  list.setShowingIndex(first);
  list.keepScrollBar();
}

void awaitRows(TableView& list, std::function<void()> ask) {
  std::string note;
  if (list.note) {
    note = pendingRows(list) ? pendingRows(list)->noteOfNone : list.note->getText();
    list.note->setText(kLoading);
    list.note->setVisible(true);
    Looks::showAfterDelay(*list.note);
  }
  list.setAdapter(std::make_unique<PendingRows>(list, ask, note));
  ask();
}

void failRows(TableView& list) {
  PendingRows* rows = pendingRows(list);
  if (!rows || rows->getCount() > 0) return;
  if (list.note) list.note->setVisible(false);
  rows->miss();
}

bool isFilled(const TableView& list) {
  return list.getAdapter() && !pendingRows(list);
}
