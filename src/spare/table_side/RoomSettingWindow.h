#pragma once

#include "dialogs/CustomNode.h"
#include "dialogs/VolumeSliders.h"

// The table's settings: two volumes, which take effect immediately, and the language of the voices. Changes
// are saved when the window hides or closes.
class RoomSettingWindow : public CustomNode {
 public:
  RoomSettingWindow();

  void show() override;
  void hide() override;

 protected:
  void onClose() override;

 private:
  void bindVolume(const char* name, const std::string& ends, const char* key, GameSound& sound);
  void chooseLanguage(int language);
  void save();

  DrawingBase* m_layout;
  VolumeSliders m_volumes;
  int m_language = 0;
};
