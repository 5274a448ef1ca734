#pragma once

#include <functional>
#include <vector>

#include "ui/TableView.h"

// Fills a list, which stays where it was scrolled to. A row is made when it comes into view. Without rows the
// list's note stands in their place.
void fillList(TableView& list, int count, std::function<Own<RowView>(int index)> makeRow);

// The same with a row for each item: `make<Row>(item, more...)`.
template <class Row, class Item, class... More>
void fillList(TableView& list, std::vector<Item> items, More... more) {
  const int count = int(items.size());
  fillList(list, count, [items = std::move(items), more...](int index) -> Own<RowView> {
    return make<Row>(items[index], more...);
  });
}

// Where the rows have to be fetched: calls `ask`, and the list says that they are on their way until it is
// filled.
void awaitRows(TableView& list, std::function<void()> ask);
// They did not come: the list says so, with a button that asks again. One that has been filled stays.
void missRows(TableView& list);
// It has been filled, be it with nothing.
bool hasCome(const TableView& list);
