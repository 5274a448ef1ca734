#pragma once

#include "engine/Object.h"

// What the keys of the remote do everywhere. The back key is not among them: FocusStack has it.
class RemoteKeys : public Object {
 public:
  RemoteKeys();

 private:
  void keyUpEvent(int code);
  void adjustVoiceAndMusic(double step);
};
