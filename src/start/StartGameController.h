#pragma once

#include "core/Json.h"
#include "hall/HallController.h"

// The way from a device that nobody knows to a player in the lobby: the login and what is asked after it.
class StartGameController : public HallController {
 public:
  explicit StartGameController(GameState& state);

  void resume() override;
  void backEvent();

 private:
  void updateUserInfo() override;

  LoginQuestions::Questions afterLogin() override;
  void requireLoginReward();
  void getSignInfoCallback(const JsonNode& reply);
};
