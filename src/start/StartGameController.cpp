#include "start/StartGameController.h"

#include "data/GameConstant.h"
#include "data/HostCalls.h"
#include "data/MahjongCacheData.h"
#include "data/PlayerManager.h"
#include "data/Texts.h"
#include "dialogs/Loading.h"
#include "dialogs/LoadingView.h"
#include "dialogs/PopuFrame.h"
#include "engine/HttpClient.h"
#include "hub/GlobalDataManager.h"
#include "hub/Updates.h"
#include "net/SocketManager.h"
#include "platform/HallLine.h"
#include "platform/PlatformFactory.h"
#include "platform/ProductManager.h"
#include "start/StartGameScene.h"

namespace {
constexpr int kPatience = 15;  // frames

GameConstant& constants() {
  return GameConstant::getInstance();
}
Player& myself() {
  return PlayerManager::getInstance().myself();
}
void showMsg(const std::string& text) {
  Messages::getInstance().showMsg(text);
}
}  // namespace

StartGameController::StartGameController(GameState& state) : GameController(state) {
  makeView<StartGameScene>(layoutNamed("startgame"));
}

void StartGameController::run() {
  GameController::run();
  EventDispatcher& events = EventDispatcher::getInstance();
  events.registerEvent(BaseLogin::loginResuleEvent, this, &StartGameController::onLoginResult);
  events.registerEvent(SocketManager::s_serverMsg, this, &StartGameController::onServerMsg);
  events.registerEvent(SocketManager::s_serverState, this, &StartGameController::onServerState);
  events.registerEvent(updateSceneEvent, this, &StartGameController::onUpdateScene);
}

void StartGameController::resume() {
  HostCall::closeLoadingProe();
  GameController::resume();
  updateUserInfo();
  if (myself().mid > 0) return HallLine::getInstance().openHallSocketAndLogin();
  if (!std::exchange(constants().needToLogin, false)) return;
  BasePlatform& platform = PlatformFactory::getInstance().curPlatform();
  platform.login(platform.getDefaultLoginMethod());
  GlobalDataManager::getInstance().getTuiJianProduct();
}

void StartGameController::backEvent() {
  updateView(StartGameScene::backKey);
}

void StartGameController::updateUserInfo() {
  updateView(StartGameScene::updataUserInfo);
}

// ---- After a login

const std::vector<void (*)(StartGameController&)> StartGameController::kAfterLogin = {
    [](auto& start) { start.requireLoginConfig(); },
    [](auto&) { GlobalDataManager::getInstance().requestNoticeInfo(); },
    [](auto& start) { start.requireLoginReward(); },
    [](auto&) { Updates::getInstance().requestVersionInfo(false); },
    [](auto&) { GlobalDataManager::getInstance().getMyVipInfo(); },
    [](auto&) { GlobalDataManager::getInstance().OnRequestHallConfigPHP(); },
    [](auto&) { GlobalDataManager::getInstance().getBankraptcyConfig(); },
    [](auto&) { Dialogs::getInstance().requestFirstChargeData(); },
    [](auto&) { ProductManager::getInstance().getProductProxy(); },
    [](auto&) { GlobalDataManager::getInstance().getTuiJianProduct(); },
    [](auto&) { HallLine::getInstance().OnRequestHallIpPort(); },
    [](auto& start) { start.checkForResDownload(); },
};

void StartGameController::onLoginResult(bool isLogin) {
  updateUserInfo();
  if (isLogin) askNext(0);
}

// One question after another, so that they reach the server in their order. A slow answer holds up the next question
// only for a moment.
void StartGameController::askNext(size_t question) {
  if (question == kAfterLogin.size()) return m_asking.reset();
  kAfterLogin[question](*this);
  m_asking = callEachFrame(this, [this, question](int frames) {
    if (!HttpClient::getInstance().busy() || frames > kPatience) askNext(question + 1);
  });
}

void StartGameController::requireLoginConfig() {
  const std::string lastTime = MahjongCacheData::getInstance().getDictKey_StringValue(
      kSystemConfigDict, kSystemConfigDictKey_Value::loginConfigTime, "1");
  Servers::getInstance().request("requireLoginConfig", {{"lastTime", std::atoll(lastTime.c_str())}},
                                 answerTo(this, &StartGameController::requireLoginConfigCallBack));
}

void StartGameController::requireLoginConfigCallBack(const JsonNode& reply) {
  if (!reply.present()) return;
  MahjongCacheData::getInstance().setDictKey_StringValue(kSystemConfigDict,
                                                         kSystemConfigDictKey_Value::loginConfigTime,
                                                         GetStrFromJsonTable(reply, "time", "1"), true);
}

void StartGameController::requireLoginReward() {
  Loading::showLoadingAnim("正在努力为您加载...");
  Servers::getInstance().request("getSignInfo", {{"mid", myself().mid}},
                                 answerTo(this, &StartGameController::getSignInfoCallback));
}

void StartGameController::getSignInfoCallback(const JsonNode& reply) {
  Loading::hideLoadingAnim();
  constexpr int kNothingDue = -2;
  if (reply.present() && reply["status"].integer() != kNothingDue) updateView(StartGameScene::showRewardView);
}

void StartGameController::checkForResDownload() {
  const bool isComplete = constants().soundDownload && constants().faceIsCanUse;
  if (!isComplete && publ_getNetType() == "wifi") Updates::getInstance().getDownloadResInfo();
}

// ---- The game server

void StartGameController::onServerState(SocketEvent event) {
  if (event == kSocketConnectFailed) showMsg("网络连接失败，请检查您的网络");
  if (event != kSocketConnectFailed && event != kSocketUserClose) return;
  constants().isNeedReconnectGame = false;
  updateUserInfo();
}

void StartGameController::onServerMsg(ServerMsg msg) {
  if (const auto* login = std::get_if<server::LoginSuccess>(&msg.record)) {
    login->isInGame == 1 ? joinGameRet(login->table) : LoadingView::stop();
  } else if (const auto* join = std::get_if<server::JoinGame2>(&msg.record)) {
    joinGameRet(join->table);
  } else if (const auto* told = std::get_if<server::SysConMsg>(&msg.record)) {
    showMsg(told->sysMsg);
  } else if (const auto* notice = std::get_if<server::MsgNotify>(&msg.record)) {
    PopuFrame::showNormalDialog(notice->title.value_or("温馨提示"), notice->msg, {.isConfirm = true});
  } else if (msg.command == HALL_SERVER_COMMAND_KICK_OUT) {
    kickOut();
  }
}

void StartGameController::joinGameRet(const RoomAddr& table) {
  if (!table.isKnown()) {
    LoadingView::stop();
    return showMsg("对不起，进入房间失败，请稍后重试！");
  }
}

void StartGameController::kickOut() {
  PlatformFactory::getInstance().curPlatform().logout();
  LoadingView::stop();
  showMsg("对不起，您的帐号在异地登录，请重新登录");
}
