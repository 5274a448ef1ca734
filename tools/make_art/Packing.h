// Where pictures stand in a sheet.
#pragma once
#include <vector>

struct Cell {
  int w = 0, h = 0;  // given
  int x = 0, y = 0;  // found
};

struct SheetSize {
  int w = 0, h = 0;
};

// Places the cells in rows. All positions and the sheet's size are even, so that they are whole
// pixels at 1.5 pixels a unit, and two units stay free between neighbours.
SheetSize pack(std::vector<Cell>& cells);
