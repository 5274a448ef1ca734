#pragma once

#include <functional>
#include <string>

#include "ui/Adapter.h"

// One item of a list, marked while it is chosen.
class ChoseListItem : public RowView {
 public:
  ChoseListItem(Point size, const std::string& context, std::function<void()> onChosen,
                const std::string& mark = "newHall/box/diFocus.png");

  void setMarked(bool isMarked) { m_mark->setVisible(isMarked); }

 private:
  Image* m_mark;
};

// A stake or a turn time of a new room.
class CreateRoomListItem : public ChoseListItem {
 public:
  CreateRoomListItem(const std::string& context, bool isLast, std::function<void()> onChosen);
};
