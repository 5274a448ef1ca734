#pragma once

#include "data/RoomLevels.h"
#include "hall/HallController.h"

class HallGameScene;

// The logic of the lobby: shows the rooms, requests the number of players in each, and requests a table when
// the player's coins fit the room.
class HallGameController : public HallController {
 public:
  static constexpr Command<RoomLevelConfig> goToRoom{2};
  // Enters the best room that the player's coins allow, and makes him ready there at once.
  static constexpr Command<> quickStartGame{3};
  // Enters this room. If it refuses the player's coins, says so and does what quickStartGame does.
  static constexpr Command<RoomLevelConfig> goToRoomOrBest{4};

  explicit HallGameController(GameState& state);

  void run() override;
  void resume() override;
  void backEvent();

 private:
  void updateUserInfo() override;
  void onServerMsg(ServerMsg msg) override;
  void onServerState(SocketEvent event) override;

  void showHallWindow();
  void onHallConfig();
  void sendGetRoomLevelAndNum();

  void stopWaiting();
  void toRoomOrBest(RoomLevelConfig room);
  void toRoom(RoomLevelConfig room);
  void connectFirst(const RoomLevelConfig& room);
  bool jugeEnterRoom(const RoomLevelConfig& room);
  void offerBetterRoom();
  void needMoreMoneyEnterRoom(const RoomLevelConfig* room);
  void requestQuickStartGame();
  void quickEnterGame();

  HallGameScene* m_scene;
  std::optional<RoomLevelConfig> m_pendingRoom;  // the room to enter after the login
  int m_unanswered = 0;                          // requests for a table
  TimerAnim m_enterTimeout;
};
