#pragma once

#include "core/GameController.h"
#include "core/Socket.h"
#include "data/GameEvents.h"
#include "hub/LoginRequests.h"
#include "wire/ServerMessages.h"

// The logic of a screen that leads to the tables. It handles logins and the connection to the game server,
// and goes to the table that the server names.
class HallController : public GameController {
 public:
  using GameController::GameController;

  void run() override;
  void resume() override;

 protected:
  // Called when another player may have logged in, or the player's coins may have changed.
  virtual void updateUserInfo() = 0;
  virtual void onServerMsg(ServerMsg msg);
  virtual void onServerState(SocketEvent event);
  // Goes to the table, or shows a message if its address is missing.
  void joinGameRet(const RoomAddr& table);

  // The requests to send after a login, in this order. The screen may be closed before they are sent.
  virtual LoginRequests::Queue loginRequests();

 private:
  void onUpdateScene(UpdateUIParam) { updateUserInfo(); }
  void onLoginResult(bool isLogin);
  void sendLoginRequests();
  void loginSuccess(const server::LoginSuccess& login);
  void loginError(const server::LoginErr& error);
  void tableFound(const server::JoinGame2& join) { joinGameRet(join.table); }
  void handBegan(const server::ReadyStart&);
};
