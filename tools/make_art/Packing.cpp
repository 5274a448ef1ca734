#include "Packing.h"

#include <algorithm>
#include <functional>

namespace {
constexpr int kGap = 2;

int evenUp(int value) {
  return value + value % 2;
}

// A row is as high as its first cell. Smaller cells are stacked in columns as long as they fit.
SheetSize placeInRows(const std::vector<Cell*>& cells, int width) {
  int left = 0, right = 0, y = 0, top = 0, bottom = 0;  // column: left, right, y; row: top, bottom
  for (Cell* cell : cells) {
    const int w = evenUp(cell->storedW() + kGap), h = evenUp(cell->storedH() + kGap);
    if (y + h > bottom || left + cell->storedW() > width) left = right, y = top;
    if (left + cell->storedW() > width) left = right = 0, y = top = bottom;
    cell->x = left;
    cell->y = y;
    y += h;
    right = std::max(right, left + w);
    bottom = std::max(bottom, y);
  }
  return {width, bottom - kGap};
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

  SheetSize best = placeInRows(tallestFirst, std::max(widest, kLongestSide));
  for (int width = widest; width < kLongestSide; width += 2) {
    const SheetSize size = placeInRows(tallestFirst, width);
    if (size.h <= kLongestSide && size.w * size.h < best.w * best.h) best = size;
  }
  return placeInRows(tallestFirst, best.w);
}
