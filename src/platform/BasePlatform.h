#pragma once

#include <map>

#include "platform/BaseLogin.h"
#include "platform/BasePayment.h"

// The properties of a platform.
struct PlatformTraits {
  bool isShowPlatformSprite = false;  // has a logo; the login is checked on return from the background
  bool needToShowUpdataView = true;   // the game itself offers and downloads updates
  bool isNeedPostApiHost = false;
  // No code reads the following.
  const char* returnIsLianyunName = "";  // a tag for its players' feedback
  bool needFirstNotDownload = false;     // its login reports whether an update is due
  bool isSupportQuickRecharge = false, isNeedToShowQXPassCard = false;
  bool notUseChat = false, isNeedChangeXueZhanLogo = false, isCheckLoginPlatform = false;
  bool isUseOwnExitView = false, isUsePlatformExit = false, hasOnlyGuestLogin = false;
};

// An edition of the game: how its players log in and pay, and where its list of products is.
class BasePlatform : public Object {
 public:
  PlatformTraits traits;

  // Starts a login; BaseLogin::loginResuleEvent reports its result.
  void login(int loginType);
  void logout();
  // Logs the player out, but keeps the login type.
  void clearCurUserGameData();
  // Called when somebody has logged in to the account elsewhere. Logs out and shows why.
  void kickOut();
  // The type of the last login, or else the platform's usual one.
  int getDefaultLoginMethod() const;

  // pay() and quickRecharge() create an order and pass it to the host application for payment.
  void pay(const ProductInfo& product) { m_payment->pay(product); }
  void quickRecharge(const ProductInfo& product) { m_payment->quickPay(product); }

  virtual std::string getProductListUrl() const = 0;
  // Fills GlobalDataManager::apiData, if the platform needs it.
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
