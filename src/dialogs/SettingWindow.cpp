#include "dialogs/SettingWindow.h"

#include "core/Sound.h"
#include "data/GameConfig.h"
#include "data/MahjongCacheData.h"
#include "dialogs/FormParts.h"
#include "hub/Updates.h"
#include "ui/Slider.h"

namespace {
constexpr auto kSettingList = TVConfig::TVListsNameAndLevel::settingview;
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
  linkControls(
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
  // Saves the whole dictionary, and so the volumes too.
  MahjongCacheData::getInstance().setDictKey_IntValue(kMap, kSelectOperation, m_padKind, true);
  SlidingWindow::onClose();
}

void SettingWindow::linkControls(Button* close, Slider* effects, Slider* music, Button* update) {
  focusRecord(*close).setLinks(m_simpleBtn, m_circleBtn, update, m_simpleBtn);
  focusRecord(*m_circleBtn).setLinks(m_simpleBtn, m_simpleBtn, close, effects);
  focusRecord(*m_simpleBtn).setLinks(m_circleBtn, m_circleBtn, close, effects);
  focusRecord(*effects).setLinks(nullptr, nullptr, m_simpleBtn, music);
  focusRecord(*music).setLinks(nullptr, nullptr, effects, update);
  focusRecord(*update).setLinks(update, update, music, close);
  beginAt(*close);
}

void SettingWindow::choosePad(int kind) {
  m_padKind = kind;
  setTicked(focusRecord(*m_circleBtn), kind == TVConfig::compTVRemote);
  setTicked(focusRecord(*m_simpleBtn), kind != TVConfig::compTVRemote);
}

void SettingWindow::onUpdateBtnClick() {
  hide();
  Updates::getInstance().requestVersionInfo(true);
}
