#pragma once

#include "core/GameController.h"
#include "core/Socket.h"
#include "table/HandPlay.h"
#include "table/RoomNotices.h"

class RoomScene;

// The logic of a visit to a table: it logs in over the one connection to the game server, plays hand after
// hand, and leads back to the lobby when the visit ends.
//
// After every message and every move, phaseOf works out the phase anew, and the scene shows it.
class RoomController : public GameController {
 public:
  static constexpr Command<> ready{1};
  static constexpr Command<> kickTimeOut{2};
  static constexpr Command<Suit> clientSelectQue{3};
  static constexpr Command<CardValue> outCard{4};
  static constexpr Command<> cancelAI{5};
  static constexpr Command<> exitRequest{6};
  static constexpr Command<OperationParam> takeOperation{7};
  static constexpr Command<CardList> swapCardConfirm{8};
  static constexpr Command<> backKeyEvent{9};
  static constexpr Command<> closeResult{10};

  static constexpr double kLoginTimeout = 15000;  // milliseconds

  explicit RoomController(GameState& state);

  void resume() override;
  void pause() override;
  void backEvent();

  const TableState& table() const { return m_table; }
  void showPhase();

  // exitGame leaves at once; exitGameRequire refuses if that would abandon a hand.
  void exitGame();
  void exitGameRequire();
  // Call this if a message was missed: it connects anew, and then the server sends the whole table.
  void reconnect();
  // Restarts the timer that joins again if the server is silent for too long.
  void restartServerTimeout();
  void stopKickCountdown();

 protected:
  void onClose() override;
  // Changes to the next screen at the end of the visit.
  virtual void leaveScreen();

  TableState m_table;
  RoomScene* m_scene;
  Own<HandPlay> m_play = make<HandPlay>(*this, m_table);

 private:
  void onSocketPackEvent(ServerMsg msg);
  void onSocketStateEvent(SocketEvent event);
  void unregisterAllEvent();

  void processLoginRoom();
  void connectSocketSuccess(const server::LoginSuccess& login);
  template <class Answer>
  void enterRoom(const Answer& answer);
  Player* seatMember(const server::RoomMemberRecord& member);
  void joinGameSuccess(const server::LoginRoomSuccess& joined);
  void reconnectSuccess(const server::ReconnectSuccess& record);
  void reconnectSuccessScXLCH(const server::ReconnectSuccessScXLCH& record);
  void roomLevelAndName(const server::LevelAndName& level);
  void selfLogoutRoom(const server::LogoutSuccess&);

  void userLoginRoom(const server::UserLogin& member);
  void userLogoutRoom(const server::UserLogout& gone);
  void playerMoney(const server::NewMoney& money);

  void readyAction();
  void userReady(const server::UserReady& ready);
  void noEnoughMoneyPlayGame(const server::NotEnoughMoney&);
  void startKickCountdownIfDue();
  void onKickTimeOut();
  void onResultClosed() { m_table.hasResult = false; }

  RoomNotices m_notices{*this};
  bool m_hasShowTimeOutTip = false;
  bool m_hasLeft = false;
  TimerAnim m_serverTimeout;
};
