#pragma once

#include "core/GameController.h"
#include "core/Json.h"
#include "core/Socket.h"
#include "data/GameEvents.h"
#include "wire/ServerMessages.h"

// The way from a device that nobody knows to a player in the lobby: the login, what is asked after it, the
// connection to the game server, and back to a table that still keeps the player's seat.
class StartGameController : public GameController {
 public:
  explicit StartGameController(GameState& state);

  void run() override;
  void resume() override;
  void backEvent();

 private:
  void onLoginResult(bool isLogin);
  void onServerState(SocketEvent event);
  void onServerMsg(ServerMsg msg);
  void updateUserInfo();
  void onUpdateScene(UpdateUIParam) { updateUserInfo(); }

  // What is asked after a login, in this order.
  static const std::vector<void (*)(StartGameController&)> kAfterLogin;
  void askNext(size_t question);
  void requireLoginConfig();
  void requireLoginConfigCallBack(const JsonNode& reply);
  void requireLoginReward();
  void getSignInfoCallback(const JsonNode& reply);
  void checkForResDownload();

  // The game server
  void joinGameRet(const RoomAddr& table);
  void kickOut();

  TimerAnim m_asking;
};
