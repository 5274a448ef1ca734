#pragma once

#include <array>

#include "data/GameConfig.h"
#include "engine/Geometry.h"

inline constexpr int kDisCardHangNum = 12;  // discards in a row

// The places of a seat's tiles, avatar and marks on a screen of a given size: top left corners and sizes in
// layout units. Indices count from 1. A MahjongFrame never changes: make one wherever it is needed.
class MahjongFrame {
 public:
  MahjongFrame();  // for this screen
  explicit MahjongFrame(Point screen);

  // -- The hand, which begins after the seat's melds
  Point getInhandFrame(LocalSeat seat, int index, int melds) const;
  Point getCatchFrame(LocalSeat seat, int tilesBefore, int melds) const;   // the drawn tile, set apart
  Point getHuInHandCardFrame(LocalSeat seat, int index, int melds) const;  // a tile that is laid down
  Point getHuCardFrame(LocalSeat seat) const;                              // the winning tile
  // The corner where a seat's tiles begin: kSeatRight bottom left, kSeatTop top right, the others top left.
  Point getPos(LocalSeat seat) const { return m_seats[seat].pos; }
  Point getSize(LocalSeat seat) const;
  Point getHandCardsSize(LocalSeat seat) const;  // 14 tiles without a meld
  double getMineHandCardTopLine() const { return getPos(kSeatMine).y; }

  // -- Melds and discards
  Point getBlockFrame(LocalSeat seat, int index) const;
  Point getBlockTileFrame(LocalSeat seat, int index, int tile) const;  // a fourth tile lies on the second
  Point getDiscardFrame(LocalSeat seat, int index) const;
  Point getDiscardSize(LocalSeat seat) const;
  Point getBigDiscardPos(LocalSeat seat) const { return m_seats[seat].bigDiscard; }

  // -- The player
  Point getAvatarPos(LocalSeat seat) const { return m_seats[seat].avatar; }
  Point getAvatarSize(LocalSeat seat) const;
  Point getBankPos(LocalSeat seat) const;  // the dealer's mark, relative to the avatar
  Point getSelectPos(LocalSeat seat) const { return m_seats[seat].select; }  // the mark of the missing suit
  Point getChatBtnPos() const;

 private:
  struct MahjongLayout {
    Point pos, firstDiscard, bigDiscard, avatar, select;
  };
  static MahjongLayout bottomLayout(Point screen);
  static MahjongLayout rightLayout(Point screen);
  static MahjongLayout topLayout(Point screen);
  static MahjongLayout leftLayout(Point screen);

  std::array<MahjongLayout, kMahjongPlayerNum> m_seats;
};
