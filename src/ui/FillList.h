#pragma once

#include <functional>
#include <vector>

#include "ui/TableView.h"

// Fills a list, which stays where it was scrolled to, or shows the text that says that it is empty (if there
// is one). A row is made when it comes into view.
void fillList(TableView& list, DrawingBase* emptyText, int count,
              std::function<Own<RowView>(int index)> makeRow);

// The same with a row for each item: `make<Row>(item, more...)`.
template <class Row, class Item, class... More>
void fillList(TableView& list, DrawingBase* emptyText, std::vector<Item> items, More... more) {
  const int count = int(items.size());
  fillList(list, emptyText, count, [items = std::move(items), more...](int index) -> Own<RowView> {
    return make<Row>(items[index], more...);
  });
}
