// Finds the places of pictures in a sheet.
#pragma once
#include <vector>

// Empty edges of a picture, which take no room in its sheet.
struct Margins {
  int left = 0, top = 0, right = 0, bottom = 0;
};

struct Cell {
  int w = 0, h = 0;  // the picture's size
  int x = 0, y = 0;  // its place, found by `pack`
  Margins margins;

  int storedW() const { return w - margins.left - margins.right; }
  int storedH() const { return h - margins.top - margins.bottom; }
};

struct SheetSize {
  int w = 0, h = 0;
};

inline constexpr int kLongestSide = 1360;  // units; every graphics chip takes pictures of 2040 pixels

// Places the cells in rows, in a sheet as small as possible. All positions and the sheet's size are even, so
// that they are whole pixels at 1.5 pixels a unit, and two units stay free between neighbours.
SheetSize pack(std::vector<Cell>& cells);
