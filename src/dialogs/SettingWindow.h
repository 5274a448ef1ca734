#pragma once

#include "dialogs/SlidingWindow.h"
#include "dialogs/VolumeSliders.h"

// The volumes, the kind of pad at the table, and the way to an update. A volume is heard at once; all is
// saved when the window ends.
class SettingWindow : public SlidingWindow {
 public:
  SettingWindow();

 protected:
  void onClose() override;

 private:
  void linkControls(Button* close, Slider* effects, Slider* music, Button* update);
  void choosePad(int kind);
  void onUpdateBtnClick();

  Button *m_circleBtn, *m_simpleBtn;
  int m_padKind = 0;
  VolumeSliders m_volumes;
};
