#pragma once

#include "dialogs/CustomNode.h"
#include "dialogs/VolumeSliders.h"

// The table's settings: both volumes, which are heard at once, and the language of the voices. What was
// changed is saved when the window hides or ends.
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
