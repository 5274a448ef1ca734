#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "core/Anim.h"
#include "core/EventDispatcher.h"
#include "core/Http.h"
#include "core/Json.h"

enum class HttpErrorType { SUCCESSED = 1, TIMEOUT = 2, NETWORKERROR = 3, JSONERROR = 4 };

struct HttpCommandConfig {
  std::string url;
  std::string method;
  HttpKind type = kHttpPost;
  std::optional<int> timeout;  // milliseconds; by default the manager's timeout
};

// Web requests by command. Each ends with one s_event, unless it is cancelled. A new request cancels the
// pending one of the same command.
class HttpManager : public Object {
 public:
  using ConfigMap = std::map<std::string, HttpCommandConfig>;
  using PostDataOrganizer = std::function<std::string(const std::string& method, const nlohmann::json& data)>;
  using UrlOrganizer =
      std::function<std::string(const std::string& url, const std::string& method, HttpKind type)>;

  // Arguments: the manager, the command, the result and, on success, the reply. Shared by all managers.
  inline static const auto s_event =
      EventDispatcher::getUserEvent<const HttpManager*, std::string, HttpErrorType, JsonNode>();

  HttpManager(ConfigMap configMap, PostDataOrganizer postDataOrganizer, UrlOrganizer urlOrganizer);

  const ConfigMap& getConfigMap() const { return m_configMap; }
  void setConfigMap(ConfigMap configMap);
  void appendConfigs(const ConfigMap& configMap);
  void setPostDataOrganizer(PostDataOrganizer organizer) { m_postDataOrganizer = std::move(organizer); }
  void setUrlOrganizer(UrlOrganizer organizer) { m_urlOrganizer = std::move(organizer); }
  void setDefaultTimeout(int ms) { m_timeout = ms; }

  // Returns false for an unknown command. `address` is put in front of the command's url.
  virtual bool execute(const std::string& command, const nlohmann::json& data,
                       const std::string& address = "");
  void destroyAllHttpRequests() { m_pending.clear(); }

 protected:
  void onClose() override { destroyAllHttpRequests(); }

  bool checkCommand(const std::string& command) const;
  void log(const std::string& command, const std::string& reason) const;
  // onResponse and onTimeout remove the request before reporting its end, so that a listener can repeat it.
  virtual void onResponse(std::string command, Http& request);
  virtual void onTimeout(std::string command);

  ConfigMap m_configMap;
  PostDataOrganizer m_postDataOrganizer;
  UrlOrganizer m_urlOrganizer;
  int m_timeout = 10000;

  struct Pending {
    std::string url;
    std::unique_ptr<Http> request;
    TimerAnim timeout;
  };
  std::map<std::string, Pending> m_pending;
};
