#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "engine/Object.h"
#include "net/HttpModule.h"
#include "net/ServerSettings.h"

// Where the web API is found, of the addresses that the settings name and those that a server has told.
class SwitchNetConfig : public Object, public Single<SwitchNetConfig> {
 public:
  // What follows a search that began with a failed login.
  struct Delegate {
    std::function<void()> defaultLogin;  // there is an address to log in at
    std::function<void()> canNotLogin;
  };

  // All but the first count for testers alone.
  enum ServerKind { kOffice = 1, kTest, kSecondTest, kPersonal };

  SwitchNetConfig();

  // The address to use: the fastest one that a search has found, else the usual one.
  std::string firstDefaultDomain() const;
  // The addresses of the kind of servers that is chosen; never empty.
  std::vector<std::string> getSocketTypeDefaultDomain() const;
  // From now on, and in later runs, other servers are asked. What the last ones have told is forgotten.
  void switchTo(ServerKind kind);

  void setDelegate(Delegate delegate) { m_delegate = std::move(delegate); }
  // Searches for the address that answers fastest. A failed login begins no second search before one
  // succeeds.
  void requestNetConfig(bool isLoginSuccess = true);

 private:
  void clearConfig() { m_netConfig = {}; }
  std::string getDefaultDomain() const;  // empty before a search has found one
  void requestNetHostCallBack(const WebReply& reply);
  void startTesting();
  void test(std::vector<std::string> addresses, std::function<void()> then);
  void onTested(bool hasAnswered);
  void requestUpdateHost(size_t configTime);
  void finish();

  ServerSettings m_settings = ServerSettings::load();
  JsonNode m_netConfig;  // further addresses, "web", and addresses that tell newer ones, "config"
  Delegate m_delegate;
  bool m_needToLogin = true;
  bool m_isLoginSuccess = false;

  std::vector<std::string> m_addresses;  // still to be tested, the first one now
  std::function<void()> m_then;          // after the last
  int m_startTime = 0, m_fastTime = 0;   // seconds
  bool m_hasDomainCanLogin = false;
};
