#pragma once

#include "core/GameController.h"

// The first screen: reads the device's data, chooses the platform, prepares the sounds and changes to the
// start screen in the next frame.
class StartUpState : public GameState {
 public:
  bool load() override;
  void resume() override;

 private:
  void onClose() override;

  Own<Node> m_rootNode;
};
