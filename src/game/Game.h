#pragma once

#include "core/Framework.h"
#include "data/GameData.h"
#include "dialogs/AnimationAwardTips.h"
#include "dialogs/Banner.h"
#include "dialogs/BroadcastMsgManager.h"
#include "dialogs/CustomNode.h"
#include "effects/AnimationDropCoins.h"
#include "game/BackgroundMode.h"
#include "game/DebugInfo.h"
#include "game/GameServices.h"
#include "game/WindowLauncher.h"
#include "hub/HallConnector.h"
#include "hub/Hub.h"
#include "hub/LoginRequests.h"
#include "net/HttpModule.h"
#include "net/SocketManager.h"
#include "net/SwitchNetConfig.h"
#include "offers/FirstCharge.h"
#include "platform/PlatformFactory.h"
#include "platform/ProductManager.h"

class BuiltInHost;

// One run of the game: everything that its screens use, in the order of construction. To start the game
// again, make a new Game.
class Game {
 public:
  // `host` is nullptr on a desktop.
  explicit Game(BuiltInHost* host);
  ~Game();

  void pause() { m_background.pause(); }
  void resume() { m_background.resume(); }
  void key(Key key);

 private:
  BuiltInHost* m_host;
  Framework m_framework;
  GameData m_data;
  HttpModule m_web;
  SwitchNetConfig m_netConfig;
  SocketManager m_socket;
  GameServices m_services;
  Hub m_hub;

  PopupRoot m_popups;
  Own<Banner> m_banner = make<Banner>();
  Own<UnautoBanner> m_stickyBanner = make<UnautoBanner>();
  AnimationDropCoins m_coins;
  AnimationAwardTips m_awardTips;
  BroadcastMsgManager m_broadcasts;

  HallConnector m_hall;
  LoginRequests m_loginRequests;
  PlatformFactory m_platforms;
  ProductManager m_products;
  FirstCharge m_firstCharge;
  BackgroundMode m_background;
  WindowLauncher m_launcher;
  Own<DebugInfo> m_debugInfo = showDebugInfo();
};
