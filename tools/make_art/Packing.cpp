#include "Packing.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {
constexpr int kGap = 2;
constexpr int kWidest = 1360;  // 2040 pixels, which every graphics chip takes

int evenUp(int value) {
  return value + value % 2;
}
}  // namespace

SheetSize pack(std::vector<Cell>& cells) {
  double area = 0;
  int widest = 0;
  for (const Cell& cell : cells) {
    area += double(cell.storedW() + kGap) * (cell.storedH() + kGap);
    widest = std::max(widest, cell.storedW());
  }
  const int width = evenUp(std::max(widest, std::min(kWidest, int(std::sqrt(area) * 1.05))));

  std::vector<Cell*> tallestFirst(cells.size());
  std::transform(cells.begin(), cells.end(), tallestFirst.begin(), [](Cell& cell) { return &cell; });
  std::stable_sort(tallestFirst.begin(), tallestFirst.end(),
                   [](Cell* a, Cell* b) { return a->storedH() > b->storedH(); });

  int x = 0, y = 0, rowHeight = 0;
  for (Cell* cell : tallestFirst) {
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
