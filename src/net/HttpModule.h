#pragma once

#include <map>
#include <string>

#include "core/HttpManager.h"

// A reply of the web API. If none came, the node is empty, and `failure` is the reason to show the player.
struct WebReply : JsonNode {
  WebReply(JsonNode reply, std::string failure = "")
      : JsonNode(std::move(reply)), failure(std::move(failure)) {}

  bool granted() const { return (*this)["status"].integer() == 1; }
  // The text to show the player: `failure`, or else the server's "msg", or else `otherwise`.
  std::string userMessage(const std::string& otherwise) const {
    return failure.empty() ? GetStrFromJsonTable(*this, "msg", otherwise) : failure;
  }

  std::string failure;
};

// Sends signed requests to the web API and passes each reply to its caller.
class HttpModule : public Object, public Single<HttpModule> {
 public:
  using ReplyCallback = std::function<void(const WebReply& reply)>;
  static constexpr int kTimeout = 15000;  // milliseconds
  // "getUserInfo" for other players. Requests with equal names cancel each other, so this name differs.
  static constexpr const char* kProfiles = "getUserInfo of others";

  HttpModule();

  // Sends a command to `commonUrl`, or else to GameConstant::CommonUrl. Without either, nothing is sent and
  // `onReply` is not called. A new request of the same command cancels the pending one.
  void execute(const std::string& command, const nlohmann::json& data, ReplyCallback onReply,
               const std::string& commonUrl = "");

  // Returns a signed request without sending it, for web pages that the host application shows. If `data` is
  // null, the request has no "param".
  static nlohmann::json postParam(const std::string& method, const nlohmann::json& data);
  // A method written as "a#b" is sent in the address, as "?m=a&p=b", and not in the body.
  static std::string urlOrganizer(const std::string& url, const std::string& method, HttpKind type);

 private:
  void onHttpResponse(const HttpManager* manager, std::string command, HttpErrorType result, JsonNode reply);

  HttpManager m_httpManager;
  std::map<std::string, ReplyCallback> m_callbacks;
};
