#pragma once

#include "core/Json.h"
#include "hall/HallController.h"

// The logic of the start screen: the login and the requests after it.
class StartGameController : public HallController {
 public:
  explicit StartGameController(GameState& state);

  void resume() override;
  void backEvent();

 private:
  void updateUserInfo() override;

  LoginRequests::Queue loginRequests() override;
  void requireLoginReward();
  void getSignInfoCallback(const JsonNode& reply);
};
