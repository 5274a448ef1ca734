#pragma once

#include "core/Anim.h"

// Handles the remote's keys on every screen, except the back key, which FocusStack handles.
class RemoteKeys : public Object {
 public:
  static constexpr double kSaveDelay =
      1000;  // milliseconds without a volume key, after which the volume is saved

  RemoteKeys();
  ~RemoteKeys() override;

 private:
  void keyUpEvent(int code);
  void adjustVoiceAndMusic(double step);
  void saveVolume();

  TimerAnim m_saving;
};
