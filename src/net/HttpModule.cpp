#include "net/HttpModule.h"

#include <algorithm>
#include <ctime>

#include "data/GameConstant.h"
#include "data/HostCalls.h"
#include "data/OwnAccount.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "wire/WebRequest.h"

namespace {
constexpr const char* kLogin = "requestLogin";
constexpr const char* kProbe = "requsetCanLogin";
constexpr const char* kMoreAddresses = "requestUpdateHost";

// Each command is a method of the same name at the address itself, unless it says otherwise.
const std::vector<HttpCommandConfig>& configs() {
  static const std::vector<HttpCommandConfig> configs = [] {
    std::vector<HttpCommandConfig> all = {
        {.url = "?m=iphoneactivity&p=gdgold&act=open", .method = "getRoomActivityInfo"}};
    for (const char* method :
         {// Everywhere
          "downloadRes", "getActivityNnum", "getApiHost", "getBankraptcyConfig", "getBankraptcyRemedy",
          "getMyItemList", "getTaskNnum", "getTuiJianProduct", "getUserInfo", "getUserVipInfo",
          "requestHallConfig", "requestNoticeInfo", "requestVersionInfo", "taskEnforcepush", "updateReport",
          "updateReward", "uploadGeTuiCid",
          // Web addresses
          "requestNetHost", kMoreAddresses, kProbe,
          // Purchase offers
          "getProductProxy", "newBankruptcy", "newBankruptcyGet", "requestExchange", "requestExchangeList",
          "requestFirstChargeAward", "requestFirstChargeData",
          // Start and payment
          kLogin, "requireLoginConfig", "requestHallIpPort", "getSignInfo", "requestTVRewards", "rewardToYou",
          "getOrderData", "reportOrder",
          // Table and lobby
          "getTaskList", "newTaskReward", "taskReward", "requsetUploadUserInfo",
          // Friends
          "requestFriendList", "requestDetailFriendInform", "deleteFriendNotice", "requestFriendNoticeNum",
          "requestFriendNotice",
          // Known to the servers; this edition sends none of them
          "requestNotice", "requestUpdate", "requestTaskNoticeInfo", "getDiList", "orderPreCheck",
          // Ranks, sign-in and private rooms
          "getRankList", "requestContestRank", "requestRankReward", "getSignConfig", "sign", "resign",
          "signGift", "getFirstRechargeGift", "requestAvoidWallow"})
      all.push_back({.method = method});
    all.push_back({.method = "getUserInfo"});  // kProfiles
    return all;
  }();
  return configs;
}

// A command's number is its place among them.
HttpManager::ConfigMap configMap() {
  HttpManager::ConfigMap map;
  for (const HttpCommandConfig& config : configs()) map.emplace(int(map.size()), config);
  return map;
}

int numberOf(const std::string& command) {
  if (command == HttpModule::kProfiles) return int(configs().size()) - 1;
  const auto found = std::find_if(configs().begin(), configs().end(),
                                  [&](const HttpCommandConfig& config) { return config.method == command; });
  return int(found - configs().begin());
}

std::string postDataOrganizer(const std::string& method, const nlohmann::json& data) {
  const std::string body = requestBody(HttpModule::postParam(method, data));
  if (method != kLogin) return body;
  const size_t text = body.find('=') + 1;
  return body.substr(0, text) + publ_urlEncode(body.substr(text));
}
}  // namespace

HttpModule::HttpModule() : m_httpManager(configMap(), postDataOrganizer, urlOrganizer) {
  m_httpManager.setDefaultTimeout(kTimeout);
  EventDispatcher::getInstance().registerEvent(HttpManager::s_event, this, &HttpModule::onHttpResponse);
}

std::string HttpModule::urlOrganizer(const std::string& url, const std::string& method, HttpKind type) {
  const size_t mark = method.find('#');
  if (type == kHttpGet || mark == std::string::npos || method == "#") return url;
  const std::string m = method.substr(0, mark), p = method.substr(mark + 1);
  return url + "?m=" + m + (m.empty() || p.empty() ? "" : "&p=") + p;
}

nlohmann::json HttpModule::postParam(const std::string& method, const nlohmann::json& data) {
  const GameConstant& constants = GameConstant::getInstance();
  const Player& player = ownAccount();
  nlohmann::json request = {
      {"time", std::time(nullptr)},         {"api", constants.api()}, {"sid", constants.api()},
      {"usertype", constants.curLoginType}, {"langtype", 1},          {"version", constants.Version}};
  if (method.find('#') == std::string::npos) request["method"] = method;
  if (!data.is_null()) request["param"] = data;
  // These go to addresses that nobody has tried yet, which learn nothing of the player.
  if (method != kProbe && method != kMoreAddresses) {
    if (constants.appkey) request["appkey"] = *constants.appkey;
    if (constants.appid) request["appid"] = *constants.appid;
    request["vkey"] = constants.imei2;
    request["mid"] = player.mid;
    request["username"] = "user_" + std::to_string(player.mid);
    request["mtkey"] = player.mtkey;
  }
  sign(request);
  return request;
}

void HttpModule::execute(const std::string& command, const nlohmann::json& data, Answered answered,
                         const std::string& commonUrl) {
  const std::string address = commonUrl.empty() ? GameConstant::getInstance().CommonUrl : commonUrl;
  if (address.empty()) return;
  const int number = numberOf(command);
  if (m_httpManager.execute(number, data, address)) m_answered[number] = std::move(answered);
}

void HttpModule::onHttpResponse(int command, HttpErrorType result, JsonNode reply) {
  const auto found = m_answered.find(command);
  if (found == m_answered.end()) return;
  const Answered answered = std::move(found->second);
  m_answered.erase(found);
  const std::string& method = configs()[command].method;
  switch (result) {
    case HttpErrorType::SUCCESSED:
      FwLog("http 应答 " + method);
      return answered(reply);
    case HttpErrorType::TIMEOUT:
      FwLog("http连接超时 " + method);
      return answered({{}, PromptMessage("netWorkTimeout")});
    case HttpErrorType::NETWORKERROR:
      FwLog("http 网络故障 " + method);
      return answered({{}, PromptMessage("netWorkError")});
    case HttpErrorType::JSONERROR:
      FwLog("http json格式错误 " + method);
      // A probed address has answered, whatever it said.
      if (method == kProbe) return answered(JsonNode(nlohmann::json::object()));
      return answered({{}, PromptMessage("netWorkJsonError")});
  }
}
