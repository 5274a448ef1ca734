#pragma once

#include "core/DrawingBase.h"
#include "table/TableSpots.h"
#include "table/TableState.h"

// Shows that a seat has won, and how. In blood flow it counts the wins of each kind.
class WinMark : public Node {
 public:
  WinMark(const TableSpots& spots, LocalSeat seat, HandState::WinCounter wins, bool isXueLiu);

 private:
  void addFlag(const char* picture, std::optional<int> count, bool below);
};
