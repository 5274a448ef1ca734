#include "table/SingleRoomState.h"

#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "hub/GlobalDataManager.h"
#include "net/SocketManager.h"
#include "table/SingleRoomController.h"

bool SingleRoomState::load() {
  GameState::load();
  SocketManager::getInstance().syncClose();
  constants().isSingleGame = true;
  constants().mySingleSelf = myself();
  constants().myMid = std::exchange(myself().mid, rules::idOf(rules::SingleGameServer::kOwnSeat));
  if (constants().myMid <= 0) myself().nickName = "玩家";
  m_controller = makeController();
  return true;
}

Own<GameController> SingleRoomState::makeController() {
  return make<SingleRoomController>(*this, s_seed.value_or(std::random_device()()));
}

void SingleRoomState::onClose() {
  RoomState::onClose();
  putBackOwnRecord();
}

void SingleRoomState::putBackOwnRecord() {
  const auto real = std::exchange(constants().mySingleSelf, {});
  if (!real) return;
  myself() = *real;
  constants().myMid = 0;
  constants().isSingleGame = false;
  // Coins that came meanwhile were not asked for.
  GlobalDataManager::getInstance().updateScene();
}
