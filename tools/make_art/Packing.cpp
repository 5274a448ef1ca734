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
    area += double(cell.w + kGap) * (cell.h + kGap);
    widest = std::max(widest, cell.w);
  }
  const int width = evenUp(std::max(widest, std::min(kWidest, int(std::sqrt(area) * 1.05))));

  std::vector<Cell*> tallestFirst(cells.size());
  std::transform(cells.begin(), cells.end(), tallestFirst.begin(), [](Cell& cell) { return &cell; });
  std::stable_sort(tallestFirst.begin(), tallestFirst.end(), [](Cell* a, Cell* b) { return a->h > b->h; });

  int x = 0, y = 0, rowHeight = 0;
  for (Cell* cell : tallestFirst) {
    if (x > 0 && x + cell->w > width) {
      x = 0;
      y += evenUp(rowHeight + kGap);
      rowHeight = 0;
    }
    cell->x = x;
    cell->y = y;
    x += evenUp(cell->w + kGap);
    rowHeight = std::max(rowHeight, cell->h);
  }
  return {width, evenUp(y + rowHeight)};
}
