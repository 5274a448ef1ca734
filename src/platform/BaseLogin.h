#pragma once

#include "data/HostCalls.h"
#include "data/PlatformConfig.h"
#include "net/HttpModule.h"

// A way to log the device in: the television's application says who it is, and the web API gives the player's
// record and the key that signs all further requests.
class BaseLogin : public Object {
 public:
  // A login has ended; true when the own player is there.
  inline static const auto loginResuleEvent = EventDispatcher::getUserEvent<bool>();

  void login();
  void logout();
  // The application has answered.
  void toConductLoginHostCallBack(const HostEvent::Login& answer);

  // What somebody who came in this way is called, and his mark.
  std::string getLoginUserName() const;
  const char* getLoginIdentityIcon() const { return "Login/guestIcon.png"; }

 protected:
  struct Kind {
    PlatformConfig::LoginType type;
    const char* umengEvent;
    const char* sitemidPrefix;  // the device's id follows
  };
  explicit BaseLogin(const Kind& kind) : m_kind(kind) {}

  virtual void takeBalance(const std::string&) {}

 private:
  void OnRequestLoginPHP(const std::string& nick);
  void requestLoginCallBack(const WebReply& reply);

  Kind m_kind;
};

// Of the main TV platform, whose application also tells what the player has in its currency.
class GuestLogin : public BaseLogin {
 public:
  GuestLogin();

 private:
  void takeBalance(const std::string& balance) override;
};

// Of the mobile operator's platform.
class MobileLogin : public BaseLogin {
 public:
  MobileLogin();
};
