#pragma once
#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "standin/Accounts.h"

// Answers the commands of the web API.
class WebApi {
 public:
  using Json = nlohmann::json;
  // Seconds since 1970.
  using Clock = std::function<int64_t()>;
  // Told when a purchase has changed a player's coins.
  using OnPaid = std::function<void(int mid, const std::string& message)>;

  // `gameServer` is its address, host:port. `versionFile` tells of a new version, and may come at any time.
  WebApi(Accounts& accounts, std::string gameServer, std::filesystem::path versionFile, Clock clock,
         OnPaid onPaid)
      : m_accounts(accounts),
        m_gameServer(std::move(gameServer)),
        m_versionFile(std::move(versionFile)),
        m_clock(std::move(clock)),
        m_onPaid(std::move(onPaid)) {}

  // `target` is the address that the request came to; a purchase names its product there.
  Json answer(const Json& request, const std::string& target);

 private:
  struct Call {
    const Json& request;
    Json param;
    std::string target;
    Account* player;  // the account that signed the request; none for commands that need no login
  };
  struct Order {
    int mid = 0, product = 0;
    bool isPaid = false;
  };
  using Handler = Json (WebApi::*)(Call&);
  static const std::map<std::string, Handler> s_open, s_forPlayers;

  // Coming in
  Json requestLogin(Call& call);
  Json requireLoginConfig(Call& call);
  Json requestHallIpPort(Call& call);
  Json requestHallConfig(Call& call);
  Json getBankraptcyConfig(Call& call);
  Json requestVersionInfo(Call& call);
  Json requestNoticeInfo(Call& call);
  Json nothingNew(Call& call);

  // The player
  Json getUserInfo(Call& call);
  Json getUserVipInfo(Call& call);
  Json requsetUploadUserInfo(Call& call);
  Json getMyItemList(Call& call);

  // Rewards
  Json getSignInfo(Call& call);
  Json requestTVRewards(Call& call);
  Json rewardToYou(Call& call);
  Json updateReward(Call& call);
  Json newBankruptcy(Call& call);
  Json newBankruptcyGet(Call& call);
  Json getBankraptcyRemedy(Call& call);

  // Buying
  Json getProductProxy(Call& call);
  Json getTuiJianProduct(Call& call);
  Json getOrderData(Call& call);
  Json reportOrder(Call& call);
  Json requestFirstChargeData(Call& call);
  Json requestFirstChargeAward(Call& call);
  Json requestExchangeList(Call& call);
  Json requestExchange(Call& call);

  Json newestVersion(const Call& call, const Account* player) const;
  bool mayHaveRelief(const Account& player) const;
  Json payRelief(Account& player);

  Accounts& m_accounts;
  std::string m_gameServer;
  std::filesystem::path m_versionFile;
  Clock m_clock;
  OnPaid m_onPaid;
  std::map<std::string, Order> m_orders;  // by number
};
