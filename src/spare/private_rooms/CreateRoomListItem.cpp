#include "private_rooms/CreateRoomListItem.h"

#include "ui/Looks.h"
#include "ui/UICreator.h"

ChoseListItem::ChoseListItem(Point size, const std::string& context, std::function<void()> onChosen,
                             const std::string& mark)
    : m_mark(addChild(UICreator::createImgContainsWH(mark, 0, 0, size.x, size.y))) {
  setSize(size.x, size.y);
  setMarked(false);
  MahjongButton* button = addChild(UICreator::createBtn("Common/blank.png"));
  button->setName(context);
  button->setSize(size.x, size.y);
  button->actionOffset = size.y / 2;
  button->setOnAction(this, std::move(onChosen));
  Looks::label(*button, context, 28, {255, 234, 93});
}

CreateRoomListItem::CreateRoomListItem(const std::string& context, bool isLast,
                                       std::function<void()> onChosen)
    : ChoseListItem({122, 65}, context, std::move(onChosen), "newHall/box/checked.png") {
  if (!isLast) addChild(UICreator::createImg("newHall/box/splite.png"))->setAlign(kAlignRight);
}
