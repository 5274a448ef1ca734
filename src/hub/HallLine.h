#pragma once

#include "core/Anim.h"
#include "core/Json.h"
#include "core/Socket.h"
#include "engine/Object.h"
#include "wire/ServerMessages.h"

// The way to the game server: its address, which the settings name or else the web API knows, and the one
// connection there.
class HallLine : public Object, public Single<HallLine> {
 public:
  HallLine();

  // Opens the connection for the player who has logged in, unless it is there. Without an address it is asked
  // for first.
  void openHallSocketAndLogin();
  // Does this as soon as the player is logged in there: now, or when the line has opened. What is asked later
  // takes its place, and without a line nothing comes of it.
  void onceLoggedIn(const Object* owner, std::function<void()> then);
  // In the background that waits, since it may lead to a table: the player is back.
  void resume();
  void OnRequestHallIpPort();

 private:
  void onServerState(SocketEvent event);
  void onServerMsg(ServerMsg msg);
  void requestHallIpPortCallBack(const JsonNode& reply);
  void tryWhereItWas();
  void takeAddress(std::string ip, int port);

  bool m_waitsForResume = false;
  bool m_mayHaveMoved = false;  // the server, since the address was told
  TimerAnim m_patience;         // with a web API that does not tell the new one
  Handler<void()> m_onceLoggedIn;
  TimerAnim m_next;
};
