#pragma once

#include "dialogs/SlidingWindow.h"
#include "dialogs/VolumeSliders.h"

// Sets the volumes and the kind of pad at the table, and has a button that checks for an update. A volume
// changes at once; everything is saved when the window closes.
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
