#pragma once

#include "effects/Frames.h"
#include "focus/TVFocusList.h"
#include "results/HandOutcome.h"

class TableView;

// The second page of the result window: a tab for each seat, and under them the rows of the chosen one.
class ResultDetails : public Node {
 public:
  explicit ResultDetails(const HandOutcome& outcome);
  // Lists the pictures that this page uses after a hand with this gain or loss.
  static FrameList pictures(Coins money);

  Button& againButton() const { return *m_view->need<Button>("bg/again"); }
  Button& closeButton() const { return *m_view->need<Button>("bg/close"); }
  // Left and right choose a seat, up and down scroll its rows, and OK always presses the again button.
  void linkTabs(TVFocusList& list);

 private:
  struct Page {
    Button* tab;
    TableView* listView;
  };
  void resuleFrame(Coins money);
  Page makePage(int seat, const SeatResult& result);
  void showSeat(int seat);

  DrawingBase* m_view;
  bool m_isLost;
  std::array<Page, kMahjongPlayerNum> m_pages;
};
