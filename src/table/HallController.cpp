#include "table/HallController.h"

#include "data/GameConstant.h"
#include "data/MahjongCacheData.h"
#include "dialogs/LoadingView.h"
#include "dialogs/PopuFrame.h"
#include "hub/GlobalDataManager.h"
#include "net/SocketManager.h"
#include "platform/HallLine.h"
#include "platform/PlatformFactory.h"
#include "platform/ProductManager.h"
#include "table/RoomState.h"

namespace {
void showMsg(const std::string& text) {
  Messages::getInstance().showMsg(text);
}

void requireLoginConfig() {
  MahjongCacheData& cache = MahjongCacheData::getInstance();
  constexpr const char* kTime = kSystemConfigDictKey_Value::loginConfigTime;
  const std::string lastTime = cache.getDictKey_StringValue(kSystemConfigDict, kTime, "1");
  Servers::getInstance().request(
      "requireLoginConfig", {{"lastTime", std::atoll(lastTime.c_str())}}, [&cache](const JsonNode& reply) {
        if (!reply.present()) return;
        cache.setDictKey_StringValue(kSystemConfigDict, kTime, GetStrFromJsonTable(reply, "time", "1"), true);
      });
}
}  // namespace

void HallController::run() {
  GameController::run();
  EventDispatcher& events = EventDispatcher::getInstance();
  events.registerEvent(BaseLogin::loginResuleEvent, this, &HallController::onLoginResult);
  events.registerEvent(SocketManager::s_serverMsg, this, &HallController::onServerMsg);
  events.registerEvent(SocketManager::s_serverState, this, &HallController::onServerState);
  events.registerEvent(updateSceneEvent, this, &HallController::onUpdateScene);
}

// ---- After a login

LoginQuestions::Questions HallController::afterLogin() {
  return {
      requireLoginConfig,
      [] { GlobalDataManager::getInstance().getMyVipInfo(); },
      [] { GlobalDataManager::getInstance().OnRequestHallConfigPHP(); },
      [] { GlobalDataManager::getInstance().getBankraptcyConfig(); },
      [] { Dialogs::getInstance().requestFirstChargeData(); },
      [] { ProductManager::getInstance().getProductProxy(); },
      [] { GlobalDataManager::getInstance().getTuiJianProduct(); },
      [] { HallLine::getInstance().OnRequestHallIpPort(); },
  };
}

void HallController::onLoginResult(bool isLogin) {
  updateUserInfo();
  if (isLogin) LoginQuestions::getInstance().ask(afterLogin());
}

// ---- The game server

void HallController::onServerState(SocketEvent event) {
  if (event == kSocketConnectFailed) showMsg("网络连接失败，请检查您的网络");
  if (event != kSocketConnectFailed && event != kSocketUserClose) return;
  GameConstant::getInstance().isNeedReconnectGame = false;
  updateUserInfo();
}

void HallController::onServerMsg(ServerMsg msg) {
  if (const auto* login = std::get_if<server::LoginSuccess>(&msg.record)) {
    login->isInGame == 1 ? joinGameRet(login->table) : LoadingView::stop();
  } else if (const auto* join = std::get_if<server::JoinGame2>(&msg.record)) {
    joinGameRet(join->table);
  } else if (msg.command == HALL_SERVER_COMMAND_LOGIN_ERR) {
    LoadingView::stop();
  } else if (const auto* told = std::get_if<server::SysConMsg>(&msg.record)) {
    showMsg(told->sysMsg);
  } else if (const auto* notice = std::get_if<server::MsgNotify>(&msg.record)) {
    PopuFrame::showNormalDialog(notice->title.value_or("温馨提示"), notice->msg, {.isConfirm = true});
  } else if (msg.command == HALL_SERVER_COMMAND_KICK_OUT) {
    kickOut();
  }
}

void HallController::joinGameRet(const RoomAddr& table) {
  if (table.isKnown()) return RoomState::enter(table);
  LoadingView::stop();
  showMsg("对不起，进入房间失败，请稍后重试！");
}

void HallController::kickOut() {
  PlatformFactory::getInstance().curPlatform().logout();
  LoadingView::stop();
  showMsg("对不起，您的帐号在异地登录，请重新登录");
}
