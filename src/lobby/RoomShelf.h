#pragma once

#include "lobby/RoomItem.h"
#include "ui/ScrollView.h"

// The tiles of all room levels, two in a row. Three rows are in view, and the arrows scroll to the others.
class RoomShelf : public ScrollView {
 public:
  static constexpr size_t kColumns = 2, kRowsInView = 3;

  RoomShelf();

  // Shows a tile for each level, in this order. A level that has a tile already keeps it, and the highlight
  // with it, so OK never enters another room than the one that was lit.
  void setRooms(const std::vector<RoomLevelConfig>& rooms);
  const std::vector<RoomItem*>& items() const { return m_items; }
  // The last room before the first one that requires more than `money`; nullptr if that is the very first.
  RoomItem* suitableRoom(Coins money) const;

 private:
  double getUnitLength() const override;

  std::vector<RoomItem*> m_items;
};
