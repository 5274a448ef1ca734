#pragma once

#include "core/Json.h"
#include "engine/Object.h"

// The way to the game server: its address, which the settings name or else the web API knows, and the one
// connection there.
class HallLine : public Object, public Single<HallLine> {
 public:
  // Opens the connection for the player who has logged in, unless it is there. Without an address it is asked
  // for first.
  void openHallSocketAndLogin();
  // In the background that waits, since it may lead to a table: the player is back.
  void resume();
  void OnRequestHallIpPort();

 private:
  void requestHallIpPortCallBack(const JsonNode& reply);
  void takeAddress(const std::string& ip, int port);

  bool m_waitsForResume = false;
};
