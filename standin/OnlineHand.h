#pragma once
#include <array>
#include <limits>
#include <vector>

#include "rules/Players.h"
#include "standin/Cashier.h"
#include "standin/RandomSource.h"
#include "standin/RoomLevels.h"
#include "wire/ClientMessages.h"

namespace online {

using Millis = int64_t;
constexpr Millis kNever = std::numeric_limits<Millis>::max();

// One hand at an online table, from the dice to the end record.
//
// It has no clock: its owner passes on the players' messages, and calls takeStep() at the time that
// nextStepAt() returns. At any moment the hand either pauses or has put one kind of question to some seats.
// It answers for robots, for players in auto-play, and when a player's time has run out.
class OnlineHand {
 public:
  static constexpr int kClaimTime = 10;  // seconds

  // `pace` divides the pauses and the thinking time of robots.
  OnlineHand(TableSeats& table, const RoomLevel& level, RandomSource& random, double pace = 1);

  void begin(Millis now, int dealer);
  // kNever when the hand is over.
  Millis nextStepAt() const;
  void takeStep(Millis now);

  // Handles a player's message. A move against the rules changes nothing and is reported only to him.
  void handleMessage(Millis now, int seat, const ClientCmdParam& param);
  void onPlayerLeft(Millis now, int seat);
  // Called when the player is back. Returns the table as he may see it, without the others' profiles.
  server::ReconnectSuccess onPlayerReturned(Millis now, int seat);
  // Sends an offer that is still open. Call this after sending the record of
  // onPlayerReturned(), which has no offers.
  void sendOpenOffer(int seat);

  // Whether the seat has won and plays no more. In blood flow, winners play on.
  bool hasFinished(int seat) const { return m_players[seat].ishu; }
  bool isOver() const { return m_isOver; }
  // The result of a hand that is over, for the table to send.
  server::StopRoundRecord2 endRecord() const;
  int nextDealer() const { return m_firstWinner < 0 ? m_dealer : m_firstWinner; }

 private:
  enum class Question { Swap, Suit, Turn, Claim };
  using Step = void (OnlineHand::*)();

  struct Seat {
    bool isAsked = false;
    Millis askedAt = 0;
    bool gotMoreTime = false;  // for this question
    int offers = 0;            // operations that the seat may choose
    int claim = 0;             // the operation that it has chosen
    std::vector<int> tilesToSwap;

    bool isAuto = false;
    Millis autoPlayPausedUntil = 0;

    bool hasWon = false;
    std::vector<server::ReconnectSuccess::Gang> kongs;
    std::vector<server::ReconnectSuccess::Discard> discards;
  };

  rules::SingleGamePlayer& player(int seat) { return m_players[seat]; }
  const rules::SingleGamePlayer& player(int seat) const { return m_players[seat]; }
  const rules::HandCards& tiles(int seat) const { return player(seat).hand.handcard; }

  // Time
  Millis paced(Millis wait) const;
  void after(Millis wait, Step step);
  void ask(int seat, Question question);
  bool isAsked(int seat, Question question) const;
  bool isAnyAsked() const;
  Millis timeToAnswer() const;
  Millis autoAnswerAt(int seat) const;
  bool playsByItself(int seat) const;

  // Auto-play
  void answerFor(int seat);
  void playTurnFor(int seat);
  void setAuto(int seat, bool isAuto);
  void endAutoPlay(int seat);
  void giveMoreTime(int seat);

  // Players' messages. Each returns false for a move against the rules.
  bool handle(int seat, const client::SwapCard& swap);
  bool handle(int seat, const client::SelectQue& choice);
  bool handle(int seat, const client::OutCard& move);
  bool handle(int seat, const client::TakeOperation& move);
  bool handle(int seat, const client::RequestAi& request);
  template <class Other>
  bool handle(int, const Other&) {
    return true;
  }

  // Before the first draw
  void deal();
  void askForSwaps();
  void askForSuits();
  void sendQuestion(int seat);
  std::vector<int> proposedSwap(int seat) const;
  rules::Suit proposedSuit(int seat) const;
  bool maySwap(int seat, const std::vector<int>& cards) const;
  void submitSwap(int seat, std::vector<int> cards);
  void swapTiles();
  void declareSuit(int seat, rules::Suit suit);

  // Turns
  void nextDraws();
  void draw();
  int offersTo(int seat, int card, bool isDrawn);
  bool mayDiscard(int seat, int card) const;
  void discard(int card);
  void declareOnTurn(int operation, int card);

  // Claims
  void claim(int seat, int operation);
  bool areClaimsDecided() const;
  void carryOutClaims();
  void meld(int seat, int operation, int card);
  void offerToRobKong();
  void win(const std::vector<int>& winners, int operation);
  void takeWonTile(int operation);
  void sendOperation(int seat, int operation, int from);
  void sendBankrupts();

  // The end
  void runOutOfTiles();
  void end() { m_isOver = true; }
  std::vector<int> pengsOf(int seat) const;
  void describe(int seat, server::ReconnectSuccess::Seat& view) const;

  TableSeats& m_table;
  const RoomLevel& m_level;
  RandomSource& m_random;
  double m_pace;
  rules::Players m_players{{}};
  Cashier m_cashier;
  std::array<Seat, kSeats> m_seats;
  rules::Wall m_wall;
  rules::Situation m_situation;

  int m_dealer = 0;
  int m_turn = 0;  // the seat that has just drawn, discarded, melded or won
  int m_card = 0;  // the tile that this seat drew, discarded, melded or won on
  bool m_areSuitsSent = false;
  bool m_canKongBeRobbed = false;  // the claims are for an added kong, not for a discard
  int m_firstWinner = -1;
  bool m_isOver = false;

  Millis m_now = 0;
  Question m_question = Question::Swap;
  Step m_step = nullptr;
  Millis m_stepAt = kNever;
};

}  // namespace online
