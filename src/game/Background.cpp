#include "game/Background.h"

#include "core/Constants.h"
#include "core/Sound.h"
#include "core/System.h"
#include "data/GameConstant.h"
#include "data/HostCalls.h"
#include "data/PlayerManager.h"
#include "net/SocketManager.h"
#include "offers/Offers.h"

namespace {
struct Timeout {
  int id, ms;
};
constexpr Timeout kRoomReconnect{1001, Background::kTableTime}, kExitGame{1002, Background::kGameTime};

bool onTelevision() {
  return System::getPlatform() == kPlatformAndroid;
}

void clearTimeouts() {
  for (const Timeout& timeout : {kRoomReconnect, kExitGame}) HostCall::clearOSTimeout(timeout.id);
}
}  // namespace

Background::Background() {
  EventDispatcher::getInstance().registerEvent(Event::Timeout, this, &Background::onTimeout);
}

// A game that fails in the background leaves no time-out to end the next one.
Background::~Background() {
  clearTimeouts();
}

void Background::pause() {
  if (!onTelevision()) return;
  GameMusic::getInstance().pause();
  for (const Timeout& timeout : {kRoomReconnect, kExitGame}) HostCall::setOSTimeout(timeout.id, timeout.ms);
}

void Background::resume() {
  if (!onTelevision()) return;
  clearTimeouts();
  GameMusic::getInstance().resume();
  GameConstant& constants = GameConstant::getInstance();
  const bool hasGivenUpPaying = std::exchange(constants.brankInRoomFlg, false) && !constants.hasReallyPay;
  if (hasGivenUpPaying && myself().money < constants.bankruptMoney)
    globalShowBankruptcyDlg(nullptr, getRoomInformWhenInRoom());
}

void Background::onTimeout(int id) {
  if (id == kExitGame.id) return HostCall::exit();
  GameConstant& constants = GameConstant::getInstance();
  if (id != kRoomReconnect.id || !constants.isInRoom || myself().mid <= 0) return;
  constants.isNeedReconnectGame = true;
  SocketManager::getInstance().syncClose();
}
