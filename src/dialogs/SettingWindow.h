#pragma once

#include "dialogs/SlidingWindow.h"

class GameSound;
class Slider;

// The volumes, the kind of pad at the table, and the way to an update. A volume is heard at once; all is
// saved when the window ends.
class SettingWindow : public SlidingWindow {
 public:
  SettingWindow();

 protected:
  void onClose() override;

 private:
  Slider* bindVolume(std::string_view path, const char* key, GameSound& sound);
  void giveList(Button* close, Slider* effects, Slider* music, Button* update);
  void choosePad(int kind);
  void onUpdateBtnClick();

  Button *m_circleBtn, *m_simpleBtn;
  int m_padKind = 0;
  // By key. A volume that was not moved stays as it is: the volume keys may have changed it meanwhile.
  std::map<std::string, double> m_movedVolumes;
};
