#include "hub/HallLine.h"

#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "hub/Neighbours.h"
#include "net/ServerSettings.h"
#include "net/SocketManager.h"

namespace {
bool isAddress(const std::string& ip, int port) {
  return !ip.empty() && port > 0 && port <= 0xffff;
}
}  // namespace

void HallLine::openHallSocketAndLogin() {
  m_waitsForResume = constants().isPaused;
  if (m_waitsForResume) return;
  if (constants().HallIp.empty()) return OnRequestHallIpPort();
  if (myself().mid > 0) SocketManager::getInstance().openSocket(constants().HallIp, constants().HallPort);
}

void HallLine::resume() {
  if (m_waitsForResume) openHallSocketAndLogin();
}

void HallLine::OnRequestHallIpPort() {
  const ServerSettings settings = ServerSettings::load();
  if (isAddress(settings.gameIp, settings.gamePort)) return takeAddress(settings.gameIp, settings.gamePort);
  Servers::getInstance().request("requestHallIpPort", {{"field", "hall"}},
                                 answerTo(this, &HallLine::requestHallIpPortCallBack));
}

// A useless answer is none: who next needs the connection asks again.
void HallLine::requestHallIpPortCallBack(const JsonNode& reply) {
  const auto address = publ_stringSplit(GetStrFromJsonTable(reply["data"], "hall"), ':');
  const int port = address.size() < 2 ? 0 : std::atoi(address[1].c_str());
  if (isAddress(address[0], port)) takeAddress(address[0], port);
}

void HallLine::takeAddress(const std::string& ip, int port) {
  constants().HallIp = ip;
  constants().HallPort = port;
  if (DEBUGMODE) showMsg("当前使用的IP:" + ip + "--- Port:" + std::to_string(port));
  openHallSocketAndLogin();
}
