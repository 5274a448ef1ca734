#include "game/Neighbourhood.h"

#include "core/GameScene.h"
#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "dialogs/PopuFrame.h"
#include "effects/AnimationDropCoins.h"
#include "net/HttpModule.h"
#include "net/SocketManager.h"
#include "offers/FirstCharge.h"
#include "platform/PlatformFactory.h"
#include "platform/ProductManager.h"

// ---- Servers

void Neighbourhood::request(const std::string& command, const nlohmann::json& data, Answered answered) {
  HttpModule::getInstance().execute(command, data, std::move(answered));
}

void Neighbourhood::reconnect() {
  const GameConstant& constants = GameConstant::getInstance();
  SocketManager::getInstance().syncClose();
  SocketManager::getInstance().openSocket(constants.HallIp, constants.HallPort);
}

void Neighbourhood::getNewMoney() {
  SocketManager::getInstance().sendPack(client::GetNewMoney{myself().mid});
}

// ---- Messages

void Neighbourhood::showMsg(const std::string& text) {
  Banner::getInstance().showMsg(text);
}

void Neighbourhood::showSticky(const std::string& text) {
  UnautoBanner::getInstance().showMsg(text);
}

void Neighbourhood::hideSticky() {
  UnautoBanner::getInstance().hide();
}

void Neighbourhood::showNotice(const std::string& title, const std::string& text) {
  PopuFrame::showCustomAlertView(
      title, text, {.node = GameConstant::getInstance().curGameSceneRef.get(), .isBigContent = true});
}

// ---- Dialogs. What has no picture yet is not shown.

void Neighbourhood::dropCoins() {
  AnimationDropCoins::play();
}

void Neighbourhood::showUpdate(const UpdateInfo& info) {
  showNotice(info.title, info.content);
}

void Neighbourhood::setUpdateProgress(int, long long) {}

void Neighbourhood::requestFirstChargeData() {
  FirstCharge::getInstance().requestFirstChargeData();
}

// ---- Shop

std::optional<ProductInfo> Neighbourhood::getProductByPamount(int amount) {
  return ProductManager::getInstance().getProductByPamount(amount);
}

void Neighbourhood::pay(const ProductInfo& product) {
  PlatformFactory::getInstance().curPlatform().pay(product);
}

void Neighbourhood::quickRecharge(const ProductInfo& product) {
  PlatformFactory::getInstance().curPlatform().quickRecharge(product);
}
