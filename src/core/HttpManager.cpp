#include "core/HttpManager.h"

#include <nlohmann/json.hpp>

#include "engine/Log.h"

HttpManager::HttpManager(ConfigMap configMap, PostDataOrganizer postDataOrganizer, UrlOrganizer urlOrganizer)
    : m_configMap(std::move(configMap)),
      m_postDataOrganizer(std::move(postDataOrganizer)),
      m_urlOrganizer(std::move(urlOrganizer)) {}

void HttpManager::setConfigMap(ConfigMap configMap) {
  destroyAllHttpRequests();
  m_configMap = std::move(configMap);
}

void HttpManager::appendConfigs(const ConfigMap& configMap) {
  for (const auto& [command, config] : configMap) m_configMap[command] = config;
}

void HttpManager::log(const std::string& command, const std::string& reason) const {
  FwLog("HttpRequest error : command |" + command + " | " + reason);
}

bool HttpManager::checkCommand(const std::string& command) const {
  const auto config = m_configMap.find(command);
  if (config == m_configMap.end()) return log(command, "There is not command like this"), false;
  if (config->second.method.empty()) return log(command, "There is not method in command"), false;
  return true;
}

bool HttpManager::execute(const std::string& command, const nlohmann::json& data,
                          const std::string& address) {
  if (!checkCommand(command)) return false;
  m_pending.erase(command);
  const HttpCommandConfig& config = m_configMap.at(command);
  const std::string url = m_urlOrganizer(address + config.url, config.method, config.type);
  auto request = std::make_unique<Http>(config.type, url);
  request->setEvent(this, [this, command](Http& http) { onResponse(command, http); });
  request->setTimeout(m_timeout, m_timeout);
  if (config.type == kHttpPost) request->setData(m_postDataOrganizer(config.method, data));
  Pending& pending = m_pending[command];
  pending.url = url;
  pending.timeout =
      callAfter(config.timeout.value_or(m_timeout), this, [this, command] { onTimeout(command); });
  pending.request = std::move(request);
  pending.request->execute();
  return true;
}

void HttpManager::onResponse(std::string command, Http& request) {
  HttpErrorType result = HttpErrorType::NETWORKERROR;
  JsonNode reply;
  if (request.getError() == 0 && request.getResponseCode() == 200) {
    reply = json::decode_node(request.getResponse());
    result = reply.isPresent() ? HttpErrorType::SUCCESSED : HttpErrorType::JSONERROR;
  }
  if (request.getError() == 0 && result != HttpErrorType::SUCCESSED)
    FwLog("what answers is not the game's server: " + m_pending[command].url);
  m_pending.erase(command);
  EventDispatcher::getInstance().dispatch(s_event, this, command, result, reply);
}

void HttpManager::onTimeout(std::string command) {
  m_pending.erase(command);
  EventDispatcher::getInstance().dispatch(s_event, this, command, HttpErrorType::TIMEOUT, JsonNode());
}
