#include "table/RoomUserInfo.h"

#include "core/SceneLoader.h"
#include "data/Texts.h"
#include "dialogs/CustomNode.h"
#include "table/TablePictures.h"
#include "ui/Text.h"

std::string winRateOf(const Player& player) {
  if (player.wintimes <= 0) return "0%";
  const long long games =
      0LL + player.wintimes + std::max(0, player.losetimes) + std::max(0, player.drawtimes);
  const long long hundredths = player.wintimes * 10000LL / games;
  return std::to_string(hundredths / 100) + "." + std::to_string(100 + hundredths % 100).substr(1) + "%";
}

RoomUserInfo::RoomUserInfo(const Player& player, std::function<void()> onTouchBeside) {
  using std::to_string;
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

  const JsonNode view = viewData("CreatingViewUsingData")["roomUserInfoView"];
  const auto word = [&](const char* group, const char* key) { return GetStrFromJsonTable(view[group], key); };
  const auto write = [&](const char* name, const std::string& text) { bg.need<Text>(name)->setText(text); };
  write("idText", word("idText", "title") + to_string(player.mid));
  write("nameText",
        stringFormatWithString(player.nickName, int(GetIntFromJsonTable(view["nameText"], "limit"))));
  write("levelText", to_string(player.level));
  write("moneyText", trunNumberIntoThreeOneFormWithInt(player.money));
  write("gameInfoText", to_string(player.wintimes) + word("winLostText", "win") +
                            to_string(player.losetimes) + word("winLostText", "lost") +
                            to_string(player.drawtimes) + word("winLostText", "ping"));
  write("winRateText", winRateOf(player));
}
