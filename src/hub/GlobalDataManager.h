#pragma once

#include "data/GameEvents.h"
#include "hub/Again.h"
#include "hub/Neighbours.h"
#include "wire/ServerMessages.h"

// What several screens need of the servers: it is asked for here, and kept where all can read it.
class GlobalDataManager : public Object, public Single<GlobalDataManager> {
 public:
  GlobalDataManager();

  // -- The own coins

  // Asks the web API how many there are. Nothing in single-player.
  void updateScene();
  // The game server tells that they have changed.
  void socketUpdateMoney(const server::UpdateInfo& update);
  // Buys the product of this price.
  void quickPay(int amount, const PayScene& payScene);

  // -- Of the game: into GameConstant

  void OnRequestHallConfigPHP();
  void getBankraptcyConfig();
  void getTuiJianProduct();
  // Shows the notice of the day, if there is one. It is asked for once in a run.
  void requestNoticeInfo();

  // -- Of the player

  void getMyVipInfo();
  void requireTaskNum();       // the count comes with updateSceneEvent
  void onRequestMyItemList();  // into ItemManager

 private:
  void onSocketPackEvent(ServerMsg message);
  void onLoginErr(const server::LoginErr& refusal);
  void getUserInfo(const JsonNode& reply);
  void requestHallConfigCallBack(const JsonNode& reply);
  void getBankraptcyConfigCallBack(const JsonNode& reply);
  void getTuiJianProductBack(const JsonNode& reply);
  void getNoticeInfo(const JsonNode& reply);
  void getUserVipInfoCallBack(const JsonNode& reply);
  void getTaskNumSuccess(const JsonNode& reply);
  void requestGetMyItemList(const JsonNode& reply);
  void showGongGaoPop();
  void onActivityOpened();
  void onActivityClosed();

  int m_askedFor = 0;  // whose coins
  JsonNode m_gonggaoData;
  Again m_hallConfig, m_vipInfo;
};
