#pragma once

#include "start/StartGameController.h"

// The start screen, where the game begins. The lobby and single-player return to it.
class StartGameState : public GameState {
 public:
  bool load() override {
    GameState::load();
    m_controller = make<StartGameController>(*this);
    return true;
  }
  void onBack() override { static_cast<StartGameController*>(m_controller.get())->backEvent(); }
};
