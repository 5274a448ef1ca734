#pragma once

#include <map>
#include <string>

#include "core/HttpManager.h"

// What came back from the web API: the empty node when nothing did, and why, as a text for the player.
struct WebReply : JsonNode {
  WebReply(JsonNode reply, std::string failure = "")
      : JsonNode(std::move(reply)), failure(std::move(failure)) {}

  bool granted() const { return (*this)["status"].integer() == 1; }
  // What to tell the player: why nothing came, else the server's words, else these.
  std::string words(const std::string& otherwise) const {
    return failure.empty() ? GetStrFromJsonTable(*this, "msg", otherwise) : failure;
  }

  std::string failure;
};

// The web API: signs what is asked and tells each caller what came back.
class HttpModule : public Object, public Single<HttpModule> {
 public:
  using Answered = std::function<void(const WebReply& reply)>;
  static constexpr int kTimeout = 15000;  // milliseconds
  // "getUserInfo" for other players. Under a name of its own it does not silence the reading of the coins.
  static constexpr const char* kProfiles = "getUserInfo of others";

  HttpModule();

  // Asks a command, at GameConstant::CommonUrl unless the caller knows another address. Without an address
  // nothing is asked and nothing answered. A new request of a command silences the pending one.
  void execute(const std::string& command, const nlohmann::json& data, Answered answered,
               const std::string& commonUrl = "");

  // The signed request itself, for web pages that the host application shows. Without data (null) it has
  // none.
  static nlohmann::json postParam(const std::string& method, const nlohmann::json& data);
  // A method written as "a#b" travels in the address, as "?m=a&p=b", and not in the body.
  static std::string urlOrganizer(const std::string& url, const std::string& method, HttpKind type);

 private:
  void onHttpResponse(const HttpManager* manager, std::string command, HttpErrorType result, JsonNode reply);

  HttpManager m_httpManager;
  std::map<std::string, Answered> m_answered;
};
