#pragma once

#include "core/GameController.h"

// The first screen: asks the device who it is, chooses the platform, prepares the sounds and makes way for
// the start screen in the next frame.
class StartUpState : public GameState {
 public:
  bool load() override;
  void resume() override;

 private:
  void onClose() override;

  Own<Node> m_rootNode;
};
