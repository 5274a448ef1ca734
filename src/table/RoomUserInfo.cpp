#include "table/RoomUserInfo.h"

#include "core/SceneLoader.h"
#include "dialogs/CustomNode.h"
#include "dialogs/PlayerCard.h"
#include "table/TablePictures.h"

RoomUserInfo::RoomUserInfo(const Player& player, std::function<void()> onTouchBeside) {
  setFillParent(true, true);
  setEventDrag(this, [](const Touch&) {});
  setEventTouch(this, [onTouchBeside = std::move(onTouchBeside)](const Touch& touch) {
    if (touch.action == kFingerUp) onTouchBeside();
    return false;
  });
  DrawingBase& bg = *addChild(SceneLoader::load(layoutNamed("roomUserInfoLayout")))->need("bg");
  swallowTouches(bg);
  showPortrait(*bg.need<Image>("headImg"), player);
  bg.need<Image>("genderIcon")->setFile(sexIconOf(player));
  writePlayerCard(bg, player);
}
