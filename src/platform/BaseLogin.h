#pragma once

#include "data/HostCalls.h"
#include "data/PlatformConfig.h"
#include "net/HttpModule.h"

// Logs the player in: the host application identifies the device, and the web API returns the player's record
// and the key for all further requests.
class BaseLogin : public Object {
 public:
  // Dispatched when a login has ended; true if it succeeded.
  inline static const auto loginResuleEvent = EventDispatcher::getUserEvent<bool>();

  void login();
  void logout();
  // Called with the host application's answer.
  void toConductLoginHostCallBack(const HostEvent::Login& answer);

  // The account's label and icon, the same for every login type.
  std::string getLoginUserName() const;
  const char* getLoginIdentityIcon() const { return "Login/guestIcon.png"; }

 protected:
  struct Kind {
    PlatformConfig::LoginType type;
    const char* umengEvent;
    const char* sitemidPrefix;  // the device's id is appended
  };
  explicit BaseLogin(const Kind& kind) : m_kind(kind) {}

  virtual void storeBalance(const std::string&) {}

 private:
  void OnRequestLoginPHP(const std::string& nick);
  void requestLoginCallBack(const WebReply& reply);

  Kind m_kind;
};

// The login of the main TV platform, where the host application also reports the player's balance.
class GuestLogin : public BaseLogin {
 public:
  GuestLogin();

 private:
  void storeBalance(const std::string& balance) override;
};

// The login of the mobile operator's platform.
class MobileLogin : public BaseLogin {
 public:
  MobileLogin();
};
