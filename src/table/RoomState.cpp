#include "table/RoomState.h"

#include "data/RoomData.h"
#include "data/States.h"
#include "dialogs/LoadingView.h"
#include "table/RoomController.h"

void RoomState::enter(const RoomAddr& table) {
  roomData().setRoomAddr(table);
  roomData().isEnterRoom = true;
  LoadingView::play();
  changeState(States::Room);
}

bool RoomState::load() {
  GameState::load();
  m_controller = make<RoomController>(*this);
  return true;
}

void RoomState::onBack() {
  static_cast<RoomController*>(m_controller.get())->backEvent();
}
