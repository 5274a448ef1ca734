#pragma once

#include "core/Anim.h"
#include "results/HandOutcome.h"
#include "table/HandRecords.h"
#include "wire/ServerMessages.h"

class RoomController;

// The part of RoomController that plays a hand: it updates HandState, the players' coins and the scene from
// the server's messages, and sends the player's choices. The server applies the rules.
class HandPlay : public Object {
 public:
  HandPlay(RoomController& room, TableState& table) : m_room(room), m_table(table), m_hand(table.hand) {}

  // Handles a message of a hand. Returns false for any other.
  bool handleMessage(const ServerMsg& msg);
  // Clears the table and forgets the hand.
  void clearDesk();
  // Resumes a hand that went on without this client. The players must be seated already.
  void restore(const server::ReconnectSuccess& record);
  // Ends the player's part in a hand, and reports this to the host application.
  static void leaveHand();
  // Changes the players' coins, and shows the amounts at their seats.
  void changeCoins(const CoinChanges& changes);

  // ---- The player's moves
  void swapCardConfirm(CardList cards);
  void clientSelectQue(Suit suit);
  void outCardAction(CardValue card);
  void takeOperation(OperationParam choice);
  void cancelAI();

 private:
  void readyStartGame(const server::ReadyStart& start);
  void startGameDealCard(const server::DealCard& deal);
  void startSwapCard(const server::SwapReqCards& request);
  void serverSwapCardFinish(const server::SwapResCard& result);
  void broadcastSelectQue(const server::UserSelectQue& request);
  void broadcastdingque(const server::SelectPai& suits);

  void myselfCatchCard(const server::GrabCard& draw);
  void broadcastCurrentPlayer(const server::CurrentPlayer& draw);
  void broadcastOutCard(const server::OutCard& discard);
  void broadcastTakeOperation(const server::TakeOperation& taken);
  void broadcastGFXYToTable(const server::GfxyToTable& kong);
  void operationHint(const server::OperationHint& hint);
  void invalidOperation(const server::InvalidOperation&);
  void broadcastTuoguan(const server::UserAi& autoPlay);

  void broadcastHu(const server::HuToTableRecord& record);
  void broadcastHu2(const server::HuToTableRecord2& record);
  void gameOver(const server::StopRoundRecord& record);
  void gameOver2(const server::StopRoundRecord2& record);
  void gameOverXLCH(const server::BloodFlowRecord& record);
  void bankruptPush(const server::Bankrupt& bankrupt);

  void recordPlayers();
  void reconnectToMissedHand();
  bool checkSwapIsOver();
  int discardTime() const;
  void reconnectIfHandIsWrong();
  void noteWin(const TileWon& won);
  // False when no hand was running.
  bool finishHand(const HandEnd& end, bool hasResult);

  RoomController& m_room;
  TableState& m_table;
  HandState& m_hand;
  bool m_hasAskedForMissedHand = false;  // reconnectToMissedHand() joins again only once in a visit
  TimerAnim m_swapCardAnim;
};
