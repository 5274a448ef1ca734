#pragma once

#include "core/GameController.h"
#include "core/Socket.h"
#include "wire/ServerMessages.h"

// The logic of the table: the player sits down there over the one connection to the game server, and whatever
// ends the visit leads back to the lobby.
class RoomController : public GameController {
 public:
  explicit RoomController(GameState& state);

  void resume() override;
  void exitGame();

 private:
  void onClose() override;
  void onServerMsg(ServerMsg msg);
  void onServerState(SocketEvent event);

  void processLoginRoom();
  void joinGameSuccess(const server::LoginRoomSuccess& joined);
  void loginError(const server::LoginRoomErr& error);
  void userReady(int mid);
  void connectSocketSuccess(const server::LoginSuccess& login);
};
