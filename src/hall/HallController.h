#pragma once

#include "core/GameController.h"
#include "core/Socket.h"
#include "data/GameEvents.h"
#include "hub/LoginQuestions.h"
#include "wire/ServerMessages.h"

// The logic of a screen that leads to the tables. It hears who has logged in, what becomes of the connection
// to the game server and what is said there, and goes to the table that the server names.
class HallController : public GameController {
 public:
  using GameController::GameController;

  void run() override;
  void resume() override;

 protected:
  // Another player may have come in, or this one's purse have changed.
  virtual void updateUserInfo() = 0;
  virtual void onServerMsg(ServerMsg msg);
  virtual void onServerState(SocketEvent event);
  // Goes to the table; without one, says that there is none.
  void joinGameRet(const RoomAddr& table);

  // What is asked after a login, in this order. The screen may be gone by then.
  virtual LoginQuestions::Questions afterLogin();

 private:
  void onUpdateScene(UpdateUIParam) { updateUserInfo(); }
  void onLoginResult(bool isLogin);
  void askAfterLogin();
  void loginSuccess(const server::LoginSuccess& login);
  void loginError(const server::LoginErr& error);
  void tableFound(const server::JoinGame2& join) { joinGameRet(join.table); }
  void handBegan(const server::ReadyStart&);
};
