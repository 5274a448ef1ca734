#include "platform/HallLine.h"

#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "data/Texts.h"
#include "hub/Neighbours.h"
#include "net/SocketManager.h"

void HallLine::openHallSocketAndLogin() {
  if (constants().HallIp.empty()) return OnRequestHallIpPort();
  if (myself().mid > 0) SocketManager::getInstance().openSocket(constants().HallIp, constants().HallPort);
}

void HallLine::OnRequestHallIpPort() {
  Servers::getInstance().request("requestHallIpPort", {{"field", "hall"}},
                                 answerTo(this, &HallLine::requestHallIpPortCallBack));
}

// A useless answer is none: who next needs the connection asks again.
void HallLine::requestHallIpPortCallBack(const JsonNode& reply) {
  const auto address = publ_stringSplit(GetStrFromJsonTable(reply["data"], "hall"), ':');
  const int port = address.size() < 2 ? 0 : std::atoi(address[1].c_str());
  if (address[0].empty() || port <= 0 || port > 0xffff) return;
  constants().HallIp = address[0];
  constants().HallPort = port;
  openHallSocketAndLogin();
}
