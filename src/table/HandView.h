#pragma once

#include "results/HandOutcome.h"
#include "table/OutCardTimer.h"
#include "table/SelectQueView.h"
#include "table/TableState.h"
#include "tiles/MahjongManager.h"

// All that is seen of one hand: tiles, clock, wall, marks, effects and the result. Whatever waits or moves
// for that hand hangs here, and ends when the table is cleared.
class HandView : public Node {
 public:
  // The effects get a layer of their own in `scene`, so that they can lie above what covers the tiles.
  HandView(const TableSpots& spots, const HandState& hand, DrawingBase& scene);

  MahjongManager& tiles() { return *m_mahjongManager; }
  DrawingBase& effects() { return *m_nodeOperation; }

  // Brings tiles and clock in line with the facts.
  void showFacts();
  // The count moves aside where a pad would cover it.
  void showLeftCardNum(bool isCovered);
  // One line so far below the middle of the table, or none.
  void showHint(const std::string& line, double y);
  int secondsLeft() const { return m_outCardTimer->curTime(); }

  // While the missing suit is chosen. Without choices only the others' marks show.
  void showSelectQueView(bool withChoices, std::function<void(Suit)> onTouch);
  void hideSelectQueView();
  void showSuits(std::function<void()> onArrived);

  void showWin(const TileWon& won);
  void showWinMarks();
  void layOpen(const FinalChecks& checks);
  void showResultAfter(double ms, HandOutcome outcome, std::function<void()> again,
                       std::function<void()> close);

  void after(double ms, std::function<void()> func) {
    m_timers.push_back(callAfter(ms, this, std::move(func)));
  }

 private:
  void onClose() override;

  TableSpots m_spots;
  const HandState& m_hand;
  int m_shownMoment = 0;

  OutCardTimer* m_outCardTimer;
  Image* m_leftCardNum;
  Text* m_leftCardNumText;
  MahjongManager* m_mahjongManager;
  Node* m_winMarks;
  Ref<Node> m_nodeOperation;
  std::string m_hintLine;
  Ref<Image> m_hint;
  Ref<SelectQueView> m_selectQueView;
  std::vector<TimerAnim> m_timers;
};

// Of whoever sits there; it decides the voice.
int sexAt(LocalSeat seat);
