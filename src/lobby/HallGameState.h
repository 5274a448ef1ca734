#pragma once

#include "lobby/HallGameController.h"

// The lobby, between the start screen and the tables.
class HallGameState : public GameState {
 public:
  bool load() override {
    GameState::load();
    m_controller = make<HallGameController>(*this);
    return true;
  }
  void onBack() override { static_cast<HallGameController*>(m_controller.get())->backEvent(); }
};
