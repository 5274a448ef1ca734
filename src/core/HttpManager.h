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
  std::optional<int> timeout;  // milliseconds; else the manager's
};

// Web requests by command, one of each at a time: a new request of a command takes the place of the pending
// one, whose answer nobody hears. Each of the others is announced exactly once.
class HttpManager : public Object {
 public:
  using ConfigMap = std::map<std::string, HttpCommandConfig>;
  using PostDataOrganizer = std::function<std::string(const std::string& method, const nlohmann::json& data)>;
  using UrlOrganizer =
      std::function<std::string(const std::string& url, const std::string& method, HttpKind type)>;

  // Whose request, its command, the result and, when it succeeded, the reply. All managers announce here.
  inline static const auto s_event =
      EventDispatcher::getUserEvent<const HttpManager*, std::string, HttpErrorType, JsonNode>();

  HttpManager(ConfigMap configMap, PostDataOrganizer postDataOrganizer, UrlOrganizer urlOrganizer);

  const ConfigMap& getConfigMap() const { return m_configMap; }
  void setConfigMap(ConfigMap configMap);
  void appendConfigs(const ConfigMap& configMap);
  void setPostDataOrganizer(PostDataOrganizer organizer) { m_postDataOrganizer = std::move(organizer); }
  void setUrlOrganizer(UrlOrganizer organizer) { m_urlOrganizer = std::move(organizer); }
  void setDefaultTimeout(int ms) { m_timeout = ms; }

  // False when the command is not known. The command's own url follows the address.
  virtual bool execute(const std::string& command, const nlohmann::json& data,
                       const std::string& address = "");
  void destroyAllHttpRequests() { m_pending.clear(); }

 protected:
  void onClose() override { destroyAllHttpRequests(); }

  bool checkCommand(const std::string& command) const;
  void log(const std::string& command, const std::string& reason) const;
  // The two ends of a request. They forget it first, so that a listener may ask again at once.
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
