#pragma once

#include <random>

#include "rules/SingleGameServer.h"
#include "table/RoomController.h"

// The table's logic with the rules of single-player in the game server's place. They speak as it does, and
// never from inside the call that asked.
class SingleRoomController : public RoomController {
 public:
  SingleRoomController(GameState& state, unsigned seed);

 protected:
  void leaveScreen() override;

 private:
  void onClientCmd(int cmd, ClientCmdParam param);
  void eachFrame();

  std::mt19937 m_random;
  rules::Chance m_chance;
  std::vector<ServerMsg> m_untold;
  rules::SingleGameServer m_consolegameser;
  TimerAnim m_frames;
};
