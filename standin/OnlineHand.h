#pragma once
#include <array>
#include <limits>
#include <vector>

#include "rules/Players.h"
#include "standin/Cashier.h"
#include "standin/Luck.h"
#include "standin/RoomLevels.h"
#include "wire/ClientMessages.h"

namespace online {

using Millis = int64_t;
constexpr Millis kNever = std::numeric_limits<Millis>::max();

// One hand at an online table, from the dice to the end record.
//
// It has no clock: its owner hands on what the players say, asks when the next step is due and has it taken
// then. At any moment the hand either pauses or has put one kind of question to some seats. The house answers
// for its own players, for those in auto-play, and for whoever lets his time run out.
class OnlineHand {
 public:
  static constexpr int kClaimTime = 10;  // seconds

  // The house's own waits are `pace` times shorter than usual.
  OnlineHand(Chairs& chairs, const RoomLevel& level, Luck& luck, double pace = 1);

  void begin(Millis now, int dealer);
  // kNever when the hand is over.
  Millis nextStepAt() const;
  void takeStep(Millis now);

  // A move that the rules do not allow changes nothing, and only its sender hears of it.
  void hear(Millis now, int seat, const ClientCmdParam& move);
  void goesAway(Millis now, int seat);
  // The table as the seat may see it, but for the others' profiles.
  server::ReconnectSuccess comesBack(Millis now, int seat);
  // After that record, which has no room for it.
  void tellOpenOffer(int seat);

  // Has won, at a table where that ends a player's hand.
  bool isOut(int seat) const { return m_players[seat].ishu; }
  bool isOver() const { return m_isOver; }
  // Of a hand that is over. The table tells it.
  server::StopRoundRecord2 endRecord() const;
  int nextDealer() const { return m_firstWinner < 0 ? m_dealer : m_firstWinner; }

 private:
  enum class Question { Swap, Suit, Turn, Claim };
  using Step = void (OnlineHand::*)();

  struct Seat {
    bool isAsked = false;
    Millis askedAt = 0;
    bool gotMoreTime = false;  // for this question
    int offers = 0;            // operations
    int claim = 0;             // the one that was chosen
    std::vector<int> passedOn;

    bool isAuto = false;
    Millis sparedUntil = 0;  // auto-play does nothing before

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
  Millis houseAnswersAt(int seat) const;
  bool playsByItself(int seat) const;

  // Auto-play
  void answerFor(int seat);
  void playTurnFor(int seat);
  void setAuto(int seat, bool isAuto);
  void takeOver(int seat);
  void giveMoreTime(int seat);

  // What players say. False: against the rules.
  bool take(int seat, const client::SwapCard& swap);
  bool take(int seat, const client::SelectQue& choice);
  bool take(int seat, const client::OutCard& move);
  bool take(int seat, const client::TakeOperation& move);
  bool take(int seat, const client::RequestAi& request);
  template <class Other>
  bool take(int, const Other&) {
    return true;
  }

  // Before the first draw
  void deal();
  void askForSwaps();
  void askForSuits();
  void tellQuestion(int seat);
  std::vector<int> proposedSwap(int seat) const;
  rules::Suit proposedSuit(int seat) const;
  bool maySwap(int seat, const std::vector<int>& cards) const;
  void passOn(int seat, std::vector<int> cards);
  void swapTiles();
  void declare(int seat, rules::Suit suit);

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
  void offerKong();
  void win(const std::vector<int>& winners, int operation);
  void takeWonTile(int operation);
  void tellOperation(int seat, int operation, int from);
  void tellBankrupts();

  // The end
  void runOutOfTiles();
  void end() { m_isOver = true; }
  std::vector<int> pengsOf(int seat) const;
  void describe(int seat, server::ReconnectSuccess::Seat& view) const;

  Chairs& m_chairs;
  const RoomLevel& m_level;
  Luck& m_luck;
  double m_pace;
  rules::Players m_players{{}};
  Cashier m_cashier;
  std::array<Seat, kSeats> m_seats;
  rules::Wall m_wall;
  rules::Situation m_situation;

  int m_dealer = 0;
  int m_turn = 0;  // the seat that has drawn, discarded, melded or won last
  int m_card = 0;  // the tile of that
  bool m_areSuitsTold = false;
  bool m_isKongOnOffer = false;  // the claims are for an added kong, not for a discard
  int m_firstWinner = -1;
  bool m_isOver = false;

  Millis m_now = 0;
  Question m_question = Question::Swap;
  Step m_step = nullptr;
  Millis m_stepAt = kNever;
};

}  // namespace online
