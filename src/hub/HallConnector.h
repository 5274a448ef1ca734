#pragma once

#include "core/Anim.h"
#include "core/Json.h"
#include "core/Socket.h"
#include "engine/Object.h"
#include "wire/ServerMessages.h"

// Connects to the game server. Its address comes from the settings or else from the web API.
class HallConnector : public Object, public Single<HallConnector> {
 public:
  HallConnector();

  // Opens the connection for the player who has logged in, unless it is open. If the server's address is
  // unknown, it is requested first.
  void openHallSocketAndLogin();
  // Calls `then` as soon as the player is logged in to the game server: at once, or after connecting. A later
  // call replaces an earlier one. `then` is never called if connecting fails or leads back to a running hand.
  void onceLoggedIn(const Object* owner, std::function<void()> then);
  // Called when the game returns from the background. Opens a connection that was requested meanwhile.
  void resume();
  void OnRequestHallIpPort();

 private:
  void onServerState(SocketEvent event);
  void onServerMsg(ServerMsg msg);
  void requestHallIpPortCallBack(const JsonNode& reply);
  void tryLastAddress();
  void connectTo(std::string ip, int port);

  bool m_waitsForResume = false;
  bool m_needsNewAddress = false;  // connecting has failed, so the server may have a new address
  TimerAnim m_addressTimeout;
  Handler<void()> m_onceLoggedIn;
  TimerAnim m_delayedCallback;
};
