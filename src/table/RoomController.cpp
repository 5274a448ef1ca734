#include "table/RoomController.h"

#include <algorithm>

#include "core/Json.h"
#include "core/Sound.h"
#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "data/RoomData.h"
#include "data/States.h"
#include "dialogs/LoadingView.h"
#include "hub/Neighbours.h"
#include "net/SocketManager.h"
#include "platform/PlatformFactory.h"

namespace {
// Why the table's server does not let the player sit down. Nothing when he may stay.
const char* reasonOf(int errType) {
  using Error = server::LoginRoomErr;
  switch (errType) {
    case Error::kERROR_USERKEY:
    case Error::kERROR_MTKEY:
      return "您的账号在别处已登录。";
    case Error::kERROR_MYSQL:
    case Error::kERROR_NO_THIS_MAHJONG_TYPE:
      return "非常抱歉，服务器错误，请再次进入房间。";
    case Error::kERROR_TABLE_NOT_EXIST:
    case Error::kERROR_MATCH_ROOM_NOT_EXIST:
      return "非常抱歉，您选择的房间不存在。";
    case Error::kERROR_TABLE_MAX_COUNT:
    case Error::kERROR_NO_EMPTY_SEAT:
      return "非常抱歉，你进入的房间座位已满。";
    case Error::kERROR_NOT_ENOUCH_MONEY:
      return "对不起，您的金币不足以进入该房间。";
    case Error::kERROR_USER_NOT_LOGIN_TABLE:
    case Error::kERROR_UNKNOWN:
      return "非常抱歉，进入房间失败。请检查网络连接后再次进入房间。";
    case Error::kERROR_SAME_IP:
      return "非常抱歉，相同IP不能进入同一个房间。";
    case Error::kERROR_TOO_MANY_MONEY:
      return "您的金币太多了，不能在这么低的场次欺负小朋友哦。";
    default:
      return nullptr;
  }
}
}  // namespace

RoomController::RoomController(GameState& state) : GameController(state) {
  makeView<GameScene>(layoutNamed("room_layout"));
  EventDispatcher::getInstance().registerEvent(SocketManager::s_serverMsg, this,
                                               &RoomController::onServerMsg);
  EventDispatcher::getInstance().registerEvent(SocketManager::s_serverState, this,
                                               &RoomController::onServerState);
  constants().isInRoom = true;
}

void RoomController::onClose() {
  constants().isInRoom = false;
  GameController::onClose();
}

void RoomController::resume() {
  GameController::resume();
  constants().curGameSceneRef = m_view;
  if (std::exchange(RoomData::getInstance().isEnterRoom, false)) processLoginRoom();
}

// ---- Sitting down

void RoomController::processLoginRoom() {
  if (!SocketManager::getInstance().isOpen()) {
    showMsg("进入房间失败！");
    return exitGame();
  }
  SocketManager::getInstance().sendPack(client::LoginRoom{.roomid = RoomData::getInstance().roomId,
                                                          .mid = myself().mid,
                                                          .key = myself().mtkey,
                                                          .userInfo = json::encode(myself().getUserData()),
                                                          .api = constants().api(),
                                                          .version = constants().Version});
}

void RoomController::joinGameSuccess(const server::LoginRoomSuccess& joined) {
  RoomData::getInstance().di = joined.di;
  myself().seatId = joined.mySeatId;
  myself().setToldMoney(joined.myMoney);
  myself().isReady = false;
  if (std::exchange(constants().isDirectEnterRoom, false))
    SocketManager::getInstance().sendPack(CLIENT_COMMAND_READY);
}

void RoomController::loginError(const server::LoginRoomErr& error) {
  const char* reason = reasonOf(error.errType);
  if (!reason) return;
  exitGame();
  if (error.errType == server::LoginRoomErr::kERROR_USERKEY ||
      error.errType == server::LoginRoomErr::kERROR_MTKEY)
    PlatformFactory::getInstance().curPlatform().logout();
  showMsg(reason);
}

// Also the own readiness counts only from here on.
void RoomController::userReady(int mid) {
  Player* player = PlayerManager::getInstance().getPlayerById(mid);
  if (!player) return;
  player->isReady = true;
  GameEffect::getInstance().play("AUDIO_READY");
}

// ---- Getting up

void RoomController::exitGame() {
  EventDispatcher::getInstance().unregister(SocketManager::s_serverMsg, this, &RoomController::onServerMsg);
  EventDispatcher::getInstance().unregister(SocketManager::s_serverState, this,
                                            &RoomController::onServerState);
  PlayerManager::getInstance().removeOtherPlay();
  RoomData::getInstance().clearData();
  myself().exitGame();
  GameState::changeState(States::HallGame);
  SocketManager::getInstance().sendPack(CLIENT_COMMAND_LOGOUT);
}

// ---- The connection

void RoomController::onServerMsg(ServerMsg msg) {
  if (const auto* joined = msg.as<server::LoginRoomSuccess>()) {
    joinGameSuccess(*joined);
  } else if (const auto* error = msg.as<server::LoginRoomErr>()) {
    loginError(*error);
  } else if (const auto* ready = msg.as<server::UserReady>()) {
    userReady(ready->mid);
  } else if (const auto* login = msg.as<server::LoginSuccess>()) {
    connectSocketSuccess(*login);
  } else if (msg.command == SERVER_COMMAND_LOGOUT_SUCCESS) {
    exitGame();
  } else if (msg.command == HALL_SERVER_COMMAND_KICK_OUT) {
    PlatformFactory::getInstance().curPlatform().kickOut();
  }
}

void RoomController::onServerState(SocketEvent event) {
  switch (event) {
    case kSocketReconnecting:
      return showMsg("正在重连");
    case kSocketConnectFailed:
      showMsg("网络连接失败，请检查您的网络");
      return exitGame();
    case kSocketUserClose:
      constants().socketReconnect = true;
      if (std::exchange(constants().isNeedReconnectGame, false)) LoadingView::play();
      return exitGame();
    default:
      return;
  }
}

// The connection broke and is back, and the lobby tells whether the seat is still kept.
void RoomController::connectSocketSuccess(const server::LoginSuccess& login) {
  if (login.isInGame != 1) {
    showMsg("网络重连成功。");
    return exitGame();
  }
  showMsg("游戏重连成功。");
  RoomData::getInstance().roomId = login.table.roomId;
  processLoginRoom();
}
