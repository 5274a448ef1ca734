#pragma once

#include <functional>

#include "table/RoomController.h"
#include "wire/ClientMessages.h"

class TeachRoomScene;

// The table's logic with a script in place of the game server: one hand, always the same. The script answers
// the player asynchronously, with a server's messages, and waits while a tip is shown.
class TeachRoomController : public RoomController {
 public:
  explicit TeachRoomController(GameState& state);

 protected:
  void leaveScreen() override;

 private:
  using Step = void (TeachRoomController::*)();
  std::function<void()> call(Step step);
  void then(double ms, Step step);
  void onClientCmd(int cmd, ClientCmdParam param);
  void claim(OperationParam choice);

  // The steps of the script, in their order
  void sitDown();
  void startHand();
  void deal();
  void drawFirst();
  void explainSets();
  void explainMissingSuit();
  void explainSuits();
  void askToDiscard();
  void letNeighbourDraw();
  void offerExposedKong();
  void payWind();
  void offerConcealedKong();
  void payRain();
  void offerWin();
  void payWin();
  void explainPlayGoesOn();
  void layOpen();
  void checkFlowerPig();
  void checkBigCall();
  void offerQuickStart();
  void startPlaying();

  TeachRoomScene* m_tips;
  TimerAnim m_nextStep;
  bool m_wantToPlayGame = false;
};
