#pragma once

#include "results/HandOutcome.h"
#include "table/OutCardTimer.h"
#include "table/SelectQueView.h"
#include "table/TableState.h"
#include "tiles/MahjongManager.h"

// All that is shown of one hand: tiles, clock, wall count, marks, effects and the result. Its timers and
// movements end with it, when the table is cleared.
class HandView : public Node {
 public:
  // The effects have their own layer in `scene`, so that they can be above the panels that cover the tiles.
  HandView(const TableSpots& spots, const HandState& hand, DrawingBase& scene);

  MahjongManager& tiles() { return *m_mahjongManager; }
  DrawingBase& effects() { return *m_nodeOperation; }

  void showTilesAndClock();
  // Shows how many tiles the wall has. `isCovered`: a pad would cover the count, so it moves aside.
  void showLeftCardNum(bool isCovered);
  // Shows one line, `y` below the middle of the table. An empty line removes it.
  void showHint(const std::string& line, double y);
  int secondsLeft() const { return m_outCardTimer->curTime(); }

  // Shows the choice of the missing suit. Without `withChoices` it shows only the marks at the seats.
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
  int m_shownClockId = 0;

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

// The sex of the player at this seat. It decides the voice.
int sexAt(LocalSeat seat);
