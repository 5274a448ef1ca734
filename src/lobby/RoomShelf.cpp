#include "lobby/RoomShelf.h"

#include <algorithm>

namespace {
constexpr double kLeft = 100, kColumn = 600, kRow = 185;
// For the highlight's frame, above and below a tile.
constexpr double kMargin = 20;
constexpr double kItem = kMargin + RoomItem::kHeight - 2;  // leaves a gap to the next row's tags
constexpr double kWidth = 1228, kHeight = (RoomShelf::kRowsInView - 1) * kRow + kMargin + kItem;
}  // namespace

RoomShelf::RoomShelf() : ScrollView(0, 10, kWidth, kHeight) {
  setScrollBarWidth(8);
  keepScrollBar();
}

double RoomShelf::getUnitLength() const {
  return kRow;
}

void RoomShelf::setRooms(const std::vector<RoomLevelConfig>& rooms) {
  for (; m_items.size() > rooms.size(); m_items.pop_back()) removeChild(m_items.back());
  for (size_t place = 0; place < rooms.size(); ++place) {
    if (place == m_items.size()) {
      auto item = make<RoomItem>();
      item->setPos(kLeft + place % kColumns * kColumn, kMargin + double(place / kColumns) * kRow);
      item->setSize(RoomItem::kWidth, kItem);
      m_items.push_back(item.get());
      addChild(std::move(item));
    }
    m_items[place]->setData(rooms[place], int(place) + 1);
  }
}

RoomItem* RoomShelf::suitableRoom(Coins money) const {
  const auto isTooDear = [money](const RoomItem* item) { return item->config().require > money; };
  const auto tooDear = std::find_if(m_items.begin(), m_items.end(), isTooDear);
  return tooDear == m_items.begin() ? nullptr : *std::prev(tooDear);
}
