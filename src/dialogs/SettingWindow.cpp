#include "dialogs/SettingWindow.h"

#include "core/Sound.h"
#include "data/GameConfig.h"
#include "data/MahjongCacheData.h"
#include "dialogs/DialogButtons.h"
#include "dialogs/FormParts.h"
#include "hub/Updates.h"
#include "ui/Slider.h"

namespace {
constexpr auto kSettingList = TVConfig::TVListsNameAndLevel::settingview;

TVComponent sliderComponent(int id, Slider* slider, DrawingBase* up, DrawingBase* down) {
  return {.ownObj = slider,
          .upObj = up,
          .downObj = down,
          .componentStyle = TVConfig::VOICE_MUSIC_MOVE,
          .componentID = id,
          .chosenFile = VolumeSliders::kChosenFile};
}
}  // namespace

SettingWindow::SettingWindow()
    : SlidingWindow("settingContent", "bg"),
      m_circleBtn(
          bind("content_bg/control_bg/control_remote_btn", [this] { choosePad(TVConfig::compTVRemote); })),
      m_simpleBtn(bind("content_bg/control_bg/simple_btn", [this] { choosePad(TVConfig::simpleTVRemote); })) {
  endWhenHidden();
  setLevel(kSettingList.level);
  swallowTouches(*cover);
  addBoldText(part<Image>("title"), "设 置", kTitleLook);
  Button* update = bind("content_bg/update_content/update_btn", [this] { onUpdateBtnClick(); });
  addBoldText(*update, "更新", {34, 255, 255, 255});
  giveList(
      bind("close_btn", [this] { popWindowUp(); }),
      m_volumes.add(part<Slider>("content_bg/voice_content/effect_banner"), kVoice,
                    GameEffect::getInstance()),
      m_volumes.add(part<Slider>("content_bg/voice_content/music_banner"), kMusic, GameMusic::getInstance()),
      update);
  choosePad(int(
      MahjongCacheData::getInstance().getDictKey_IntValue(kMap, kSelectOperation, TVConfig::compTVRemote)));
  show();
}

void SettingWindow::onClose() {
  m_volumes.save();
  MahjongCacheData::getInstance().setDictKey_IntValue(kMap, kSelectOperation, m_padKind, true);
  SlidingWindow::onClose();
}

void SettingWindow::giveList(Button* close, Slider* effects, Slider* music, Button* update) {
  auto lists = make<TVFocusList>(kSettingList.name, kSettingList.level);
  lists->add(closeComponent(1, close, {m_simpleBtn, m_circleBtn, update, m_simpleBtn}));
  lists->add(buttonComponent(2, m_circleBtn, {m_simpleBtn, m_simpleBtn, close, effects}));
  lists->add(buttonComponent(3, m_simpleBtn, {m_circleBtn, m_circleBtn, close, effects}));
  lists->add(sliderComponent(4, effects, m_simpleBtn, music));
  lists->add(sliderComponent(5, music, effects, update));
  lists->add(buttonComponent(6, update, {.up = music, .down = close}));
  lists->defaultObject = close;
  addTVComponent(std::move(lists));
}

void SettingWindow::choosePad(int kind) {
  m_padKind = kind;
  setTicked(remoteOf(*m_circleBtn), kind == TVConfig::compTVRemote);
  setTicked(remoteOf(*m_simpleBtn), kind != TVConfig::compTVRemote);
}

void SettingWindow::onUpdateBtnClick() {
  hide();
  Updates::getInstance().requestVersionInfo(true);
}
