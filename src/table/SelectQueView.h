#pragma once

#include "core/Anim.h"
#include "table/TableSpots.h"
#include "ui/Button.h"

// The choice of the missing suit: three buttons above the player's hand, and a mark at each of the other
// seats. In the end, each suit jumps and flies to the player who has chosen it.
class SelectQueView : public Node {
 public:
  using Suits = std::array<std::optional<Suit>, kMahjongPlayerNum>;

  SelectQueView(const TableSpots& spots, std::function<void(Suit)> onTouch);

  // Shows the three buttons, with the suggested suit lit. Without `withChoices` they are hidden.
  void showSelectQue(std::optional<Suit> recQue, bool withChoices);
  // Shows the player's choice in place of the three buttons.
  void selectComplite(Suit suit);
  // Lets the suits fly to their players, then closes itself. An unknown suit is shown as still being chosen.
  void broadcastdingque(const Suits& suits, std::function<void()> onArrived);
  bool isFlying() const { return m_flight != nullptr; }

 private:
  void showMark(LocalSeat seat, const PictureSource& picture);
  void fly(LocalSeat seat);

  TableSpots m_spots;
  std::array<Button*, 3> m_selectImgs;
  std::array<Image*, kMahjongPlayerNum> m_dingqueImgs;
  TimerAnim m_flight;
};
