#pragma once

#include <map>
#include <string>

#include "core/HttpManager.h"

// The web API: signs what is asked and tells each caller what came back.
class HttpModule : public Object, public Single<HttpModule> {
 public:
  // Gets the reply, or the empty node when none came. Whether the server granted the request stands in it.
  using Answered = std::function<void(const JsonNode& reply)>;

  HttpModule();

  // Asks a command by its name, at GameConstant::CommonUrl unless the caller knows another address. Without
  // an address nothing is asked and nothing answered. A new request of a command silences the pending one.
  void execute(const std::string& command, const nlohmann::json& data, Answered answered,
               const std::string& commonUrl = "");

  // The signed request itself, for web pages that the host application shows. Without data (null) it has
  // none.
  static nlohmann::json postParam(const std::string& method, const nlohmann::json& data);

 private:
  void onHttpResponse(int command, HttpErrorType result, JsonNode reply);

  HttpManager m_httpManager;
  std::map<int, Answered> m_answered;
};
