#pragma once

#include <random>

#include "rules/SingleGameServer.h"
#include "table/RoomController.h"

// RoomController with the single-player rules in place of the game server. eachFrame() dispatches their
// messages, so none is handled during the command that caused it.
class SingleRoomController : public RoomController {
 public:
  SingleRoomController(GameState& state, unsigned seed);

 protected:
  void leaveScreen() override;

 private:
  void onClientCmd(int cmd, ClientCmdParam param);
  void eachFrame();

  std::mt19937 m_random;
  rules::RandomInt m_randomInt;
  std::vector<ServerMsg> m_pendingMessages;
  rules::SingleGameServer m_consolegameser;
  TimerAnim m_frames;
};
