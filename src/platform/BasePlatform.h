#pragma once

#include <map>

#include "platform/BaseLogin.h"
#include "platform/BasePayment.h"

// What a platform says of itself.
struct PlatformTraits {
  const char* returnIsLianyunName = "";  // tags its players' feedback
  bool isShowPlatformSprite = false;     // it has a mark of its own, and its login is checked on every return
  bool needToShowUpdataView = true;      // the game shows and fetches its updates itself
  bool isNeedPostApiHost = false;
  // No screen asks for these.
  bool needFirstNotDownload = false;  // its login tells whether an update is due
  bool isSupportQuickRecharge = false, isNeedToShowQXPassCard = false;  // the latter: to a guest
  bool notUseChat = false, isNeedChangeXueZhanLogo = false, isCheckLoginPlatform = false;
  bool isUseOwnExitView = false, isUsePlatformExit = false, hasOnlyGuestLogin = false;
};

// An edition of the game, as the television's application and the servers tell them apart: how a player logs
// in and pays there, and what is for sale.
class BasePlatform : public Object {
 public:
  PlatformTraits traits;

  // Starts a login; BaseLogin::loginResuleEvent tells how it ended.
  void login(int loginType);
  void logout();
  // Forgets the player and keeps the way by which he came in.
  void clearCurUserGameData();
  // Somebody else has logged in to the account: logs out and says why.
  void kickOut();
  // How the player came in last, or how most do.
  int getDefaultLoginMethod() const;

  // Each leads to an order and from there to the application's payment.
  void pay(const ProductInfo& product) { m_payment->pay(product); }
  void quickRecharge(const ProductInfo& product) { m_payment->quickPay(product); }

  virtual std::string getProductListUrl() const = 0;
  // Into the hub's apiData, where the platform needs it.
  void getAPIHttpHost() const;

 protected:
  BasePlatform(PlatformConfig::LoginType loginType, Own<BasePayment> payment, const PlatformTraits& traits);

 private:
  BaseLogin& getLoginUtl(int loginType);
  void onLoginAnswer(HostEvent::Login answer);
  void onLogoutNotice(std::optional<int> loginType);

  PlatformConfig::LoginType m_loginType;
  Own<BasePayment> m_payment;
  std::map<int, Own<BaseLogin>> m_loginUtls;
};

// The main TV platform.
class TrunkPlatform : public BasePlatform {
 public:
  TrunkPlatform();
  std::string getProductListUrl() const override;
};

// The mobile operator's TV platform.
class MobilePlatform : public BasePlatform {
 public:
  MobilePlatform();
  std::string getProductListUrl() const override;
};
