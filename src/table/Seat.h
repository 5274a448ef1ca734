#pragma once

#include "data/GameEvents.h"
#include "data/Player.h"
#include "data/Tiles.h"
#include "table/TableSpots.h"
#include "ui/Button.h"

class ShowChatItem;

// Shows the player at one side of the table. During a hand he is beside his tiles; between hands he is nearer
// to the middle, with his name and coins.
class Seat : public Node {
 public:
  static constexpr double kSlideMs = 500;  // milliseconds that the slide between the two places takes

  Seat(const TableSpots& spots, LocalSeat seatID, std::function<void()> onAvatarTouch);

  void setData(const Player& player);
  void clearData();
  void setReadyStatu(bool ready);

  void changeToIngameStatu(bool withSlide);
  void changeToWaitStaty();  // also hides the signs for the dealer and the missing suit
  void setBankSeat() { m_bankImg->setVisible(true); }
  void dingque(Suit suit);
  void gameFinish();

  Image& photo() { return *m_iconImg; }
  void showChat(DrawingBase& chatNode, const std::string& msg);
  void hideChatItem();
  void showFace(DrawingBase& chatNode, int faceType);

 private:
  Point place() const;
  void refresh();
  void resetChatitemPos();
  void updateCoin(UpdateUIParam param);

  TableSpots m_spots;
  LocalSeat m_seatID;
  std::optional<int> m_mid;  // nullopt while the seat is empty
  bool m_bIngameStatus = false, m_bReady = false;

  Image* m_invatiFriendImg;
  Button* m_iconBtn;
  Image *m_iconImg, *m_iconFrameImg;
  DrawingBase* m_playerInfoView;
  Image *m_bankImg, *m_readyImg, *m_queImg;
  Ref<ShowChatItem> m_chatItem;
};
