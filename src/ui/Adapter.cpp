#include "ui/Adapter.h"

#include "core/Stage.h"
#include "ui/TableView.h"

void RowView::onOk() {
  if (auto* list = dynamic_cast<TableView*>(getParent())) list->clickItem(*this);
}

bool RowView::takesOk() const {
  const auto* list = dynamic_cast<const TableView*>(getParent());
  return list && list->hasItemClick();
}

RowView* Adapter::getView(int index) {
  if (index < 1 || index > getCount()) return nullptr;
  const auto known = m_rows.find(index);
  if (known != m_rows.end()) return known->second.view;
  Own<RowView> made = makeView(index);
  RowView* view = made.get();
  m_rows[index] = {view, std::move(made)};
  return view;
}

void Adapter::perloadAll() {
  for (int index = 1; index <= getCount(); ++index) getView(index);
}

Own<RowView> Adapter::lend(int index) {
  return getView(index) ? std::move(m_rows.at(index).kept) : nullptr;
}

void Adapter::takeBack(int index, Own<RowView> view) {
  // removeChild() has put the row on the Stage, where it must not stay.
  Stage::getInstance().remove(view.get());
  if (keepsRows())
    m_rows.at(index).kept = std::move(view);
  else
    m_rows.erase(index);
}

void Adapter::dataAppended() {
  if (m_table) m_table->onAppendData();
}

void Adapter::dataChanged() {
  if (m_table) m_table->releaseAllViews();
  m_rows.clear();
  if (m_table) m_table->onChangeData();
}

void Adapter::itemChanged(int index) {
  if (m_table) m_table->releaseView(index);
  m_rows.erase(index);
  if (m_table) m_table->onUpdateData();
}
