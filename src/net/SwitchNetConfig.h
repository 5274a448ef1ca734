#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/Json.h"
#include "engine/Object.h"
#include "net/HttpModule.h"
#include "net/ServerSettings.h"

// Chooses the web API's address among those in the settings and those that a server has sent.
class SwitchNetConfig : public Object, public Single<SwitchNetConfig> {
 public:
  // One of these is called when the search after a failed login has ended.
  struct Delegate {
    std::function<void()> defaultLogin;  // if getDefaultDomain() returns an address
    std::function<void()> canNotLogin;
  };

  // All but the first are only for testers.
  enum ServerKind { kOfficial = 1, kTest, kSecondTest, kPersonal };

  SwitchNetConfig();

  // The address to use: the fastest one that a search has found, else the first in the settings. With
  // --debug, or after a switch away from kOfficial, always the latter.
  std::string firstDefaultDomain() const;
  // The addresses in the settings for the chosen ServerKind, or without --debug for kOfficial. Never empty.
  std::vector<std::string> getSocketTypeDefaultDomain() const;
  // Switches to other servers and saves the choice. Until the next start, the web addresses that a server has
  // sent are forgotten.
  void switchTo(ServerKind kind);

  void setDelegate(Delegate delegate) { m_delegate = std::move(delegate); }
  // Searches for the address that answers fastest. If several logins fail in a row, only the first failure
  // starts a search.
  void requestNetConfig(bool isLoginSuccess = true);

 private:
  void clearConfig() { m_netConfig = {}; }
  // The address that the last successful search has found, or "" if there was none. Without --debug, but
  // after a switch away from kOfficial, the first address in the settings.
  std::string getDefaultDomain() const;
  void requestNetHostCallBack(const WebReply& reply);
  void startTesting();
  void test(std::vector<std::string> addresses, std::function<void()> then);
  void onTested(bool hasAnswered);
  void requestUpdateHost(size_t configTime);
  void finish();

  ServerSettings m_settings = ServerSettings::load();
  JsonNode m_netConfig;  // "web": addresses of the web API; "config": where to get newer ones
  Delegate m_delegate;
  bool m_needToLogin = true;
  bool m_isLoginSuccess = false;

  std::vector<std::string> m_addresses;  // still to be tested; the first is being tested
  std::function<void()> m_then;          // called when all are tested
  int m_startTime = 0, m_fastTime = 0;   // seconds
  bool m_hasDomainCanLogin = false;
};
