#pragma once

#include "core/Anim.h"

// What the keys of the remote do everywhere. The back key is not among them: FocusStack has it.
class RemoteKeys : public Object {
 public:
  static constexpr double kRest = 1000;  // milliseconds without a volume key, after which the volume is saved

  RemoteKeys();
  ~RemoteKeys() override;

 private:
  void keyUpEvent(int code);
  void adjustVoiceAndMusic(double step);
  void saveVolume();

  TimerAnim m_saving;
};
