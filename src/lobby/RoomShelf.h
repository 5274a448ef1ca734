#pragma once

#include "lobby/RoomItem.h"
#include "ui/ScrollView.h"

// The buttons of all room levels, two in a row. Three rows are in view, and the arrows scroll to the others.
class RoomShelf : public ScrollView {
 public:
  static constexpr size_t kColumns = 2, kRowsInView = 3;

  RoomShelf();

  // Shows a button for each level, in this order. A level that already has a button keeps it, and the
  // highlight with it, so OK never enters another room than the highlighted one.
  void setRooms(const std::vector<RoomLevelConfig>& rooms);
  const std::vector<RoomItem*>& items() const { return m_items; }
  // Returns the last room that `money` is enough for, or nullptr. Stops at the first room that is too dear.
  RoomItem* suitableRoom(Coins money) const;

 private:
  double getUnitLength() const override;

  std::vector<RoomItem*> m_items;
};
