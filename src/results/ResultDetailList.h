#pragma once

#include "results/HandOutcome.h"
#include "ui/Adapter.h"

// One row of a seat's settlement: who, what, and how much. A text that is too long for its place scrolls back
// and forth.
class ResultDetailList : public RowView {
 public:
  static constexpr double kWidth = 766, kHeight = 40;

  explicit ResultDetailList(const ResultRowData& row);

 private:
  void addStrip(const ResultRowData& row);
  void moveStrip(DrawingBase& content, double overhang);

  TimerAnim m_scrollTimer;
};

// Short forms for the rows and tabs.
std::string shortName(const std::string& nickName);
std::string sumWithSign(Coins money);
