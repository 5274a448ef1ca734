#include "start/StartUpState.h"

#include "core/System.h"
#include "data/GameConstant.h"
#include "data/HostCalls.h"
#include "data/Sounds.h"
#include "data/States.h"
#include "platform/PlatformFactory.h"
#include "ui/UICreator.h"

namespace {
std::string operatorName(int simType) {
  switch (simType) {
    case 1:
      return "移动";
    case 2:
      return "联通";
    case 3:
      return "电信";
  }
  return "未知";
}

void initGameInfo(GameConstant& constants) {
  const JsonNode device = HostCall::getInitValue();
  constants.soundDownload = GetIntFromJsonTable(device, "sound") == 1;
  constants.faceIsCanUse = GetIntFromJsonTable(device, "face") == 1;
  constants.appid = device["appid"].text();
  constants.appkey = device["appkey"].text();
  constants.model_name = device["model_name"].text();
  constants.simType = int(GetIntFromJsonTable(device, "simType"));
  constants.operatorName = operatorName(constants.simType);
  constants.imei = constants.imei2 = device["imei"].text().value_or("0");
  constants.rat = device["rat"].text();
  constants.osv = device["osv"].text();
  constants.platformType = int(GetIntFromJsonTable(device, "platform_type", constants.platformType));
  constants.resVer = device["resVer"].text().value_or(constants.resVer);
  constants.Version = device["version"].text().value_or(constants.Version);
  if (const std::string version = HostCall::getCurrentVersion(); !version.empty())
    constants.Version = version;
  const auto mac = device["mac"].text();
  constants.macAddress = mac ? *mac : HostCall::getPhoneMachineId();
  constants.net = publ_getNetType();
}
}  // namespace

bool StartUpState::load() {
  GameState::load();
  GameConstant& constants = GameConstant::getInstance();
  m_rootNode = make<Node>();
  m_rootNode->addToRoot();
  m_rootNode->setFillParent(true, true);
  if (System::getPlatform() == kPlatformAndroid) {
    initGameInfo(constants);
  } else {
    m_rootNode->addChild(UICreator::createImg("start_screen.png"))->setFillParent(true, true);
  }
  PlatformFactory::getInstance().initPlatform(constants.platformType);
  if (constants.soundDownload) {
    initDownloadAudio();
  } else {
    initAudio(constants.resVer);
  }
  useSavedVolumes();
  return true;
}

void StartUpState::resume() {
  GameState::resume();
  changeState(States::StartGameState);
}

void StartUpState::onClose() {
  m_rootNode.reset();
  GameState::onClose();
}
