#include "Packing.h"

#include <algorithm>
#include <functional>

namespace {
constexpr int kGap = 2;
constexpr int kWidest = 1360;  // 2040 pixels, which every graphics chip takes

int evenUp(int value) {
  return value + value % 2;
}

SheetSize placeInRows(const std::vector<Cell*>& cells, int width) {
  int x = 0, y = 0, rowHeight = 0;
  for (Cell* cell : cells) {
    if (x > 0 && x + cell->storedW() > width) {
      x = 0;
      y += evenUp(rowHeight + kGap);
      rowHeight = 0;
    }
    cell->x = x;
    cell->y = y;
    x += evenUp(cell->storedW() + kGap);
    rowHeight = std::max(rowHeight, cell->storedH());
  }
  return {width, evenUp(y + rowHeight)};
}
}  // namespace

SheetSize pack(std::vector<Cell>& cells) {
  std::vector<Cell*> tallestFirst;
  int widest = 0;
  for (Cell& cell : cells) {
    tallestFirst.push_back(&cell);
    widest = std::max(widest, evenUp(cell.storedW()));
  }
  std::ranges::stable_sort(tallestFirst, std::greater(), &Cell::storedH);

  SheetSize best = placeInRows(tallestFirst, std::max(widest, kWidest));
  for (int width = widest; width < kWidest; width += 2) {
    const SheetSize size = placeInRows(tallestFirst, width);
    if (size.h <= kWidest && size.w * size.h < best.w * best.h) best = size;
  }
  return placeInRows(tallestFirst, best.w);
}
