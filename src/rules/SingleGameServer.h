#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <functional>
#include <limits>
#include <optional>
#include <vector>

#include "rules/Players.h"
#include "rules/ServerRecord.h"
#include "rules/Settlement.h"
#include "rules/Wall.h"
#include "wire/ClientMessages.h"

namespace rules {

using Millis = std::int64_t;

// What a table does next by itself.
enum class Step { kNone, kDeal, kDraw, kReplacementDraw, kDiscard, kClaims };
struct NextStep {
  Step step = Step::kNone;
  Millis wait = 0;  // time before the step
};

// Runs the hands of a table: who draws, who may claim a tile, who waits for whom.
//
// It has no clock. Its owner passes on the player's commands, and calls takeStep at the time of nextStepAt.
// The listener is called with each record at once. A command that the listener sends is handled after
// the current step.
class SingleGameServer {
 public:
  static constexpr int kOwnSeat = 0;
  static constexpr int kBankSeat = 0;  // the player is always the dealer
  static constexpr Coins kDi = 50000;

  using Listener = std::function<void(const ServerRecord&)>;
  using WallFactory = std::function<Wall()>;

  SingleGameServer(const std::array<Profile, 4>& profiles, WallFactory generateCard, Listener dispatch);
  SingleGameServer(const SingleGameServer&) = delete;
  SingleGameServer& operator=(const SingleGameServer&) = delete;

  // Sends the messages that open the table, and lets the robots chat until the second hand begins.
  void create(Millis now, RandomInt chance);

  // Handles the player's command. One that is not due or breaks the rules is dropped without a reply.
  void onMsgServerDeal(Millis now, const ClientCmdParam& command);

  // When the next step, or a robot's chat, is due; nullopt while only the player can go on.
  std::optional<Millis> nextStepAt() const {
    const Millis next = std::min(m_pendingAt, m_sendFaceAt);
    return next == kNever ? std::nullopt : std::optional(next);
  }
  // Takes the next step if it is due. The waits that follow count from `now`.
  void takeStep(Millis now);

  const Players& getPlayers() const { return m_players; }

 private:
  static constexpr int kNobody = -1;

  // What a seat may do with the tile on offer, and what it has chosen.
  struct Claim {
    int opValue = 0;
    bool asked = false;  // the player decides; other seats take their best operation
    int opera = 0;
    CardValue card = 0;  // tile of the kong to make or to rob
  };
  struct Claims : std::array<Claim, 4> {  // by seat
    int bestOffered() const;              // both return a priority
    int bestMade() const;
  };

  void serveCommands();
  void onClientCmd(const client::Ready&);
  void onClientCmd(const client::TakeOperation& answer);
  void onClientCmd(const client::OutCard& discard);
  void onClientCmd(const client::RequestAi& request);
  void onClientCmd(const client::UserChat& chat);
  void onClientCmd(const client::SendFace& face);
  template <class Other>
  void onClientCmd(const Other&) {}
  void onPass();

  void schedule(NextStep next);
  NextStep runStep(Step step);

  void clearData();
  NextStep startGame();
  int calculateCurrentOperaSeatId() const;
  NextStep sendCardToPlayer(int seat);
  NextStep robotOutCard();
  NextStep outCard(int seat, CardValue card);

  void offer(const SingleGamePlayer& player, int operations);
  NextStep countdownOutCard();
  NextStep countDownOperator();
  NextStep makeMeld(SingleGamePlayer& player, const Claim& claim, int from);
  NextStep offerKong(int maker, CardValue card);
  NextStep robKong();
  const WinResult& playerHu(int seat, int operation, CardValue card, int from);
  NextStep afterWins(server::HuToTableRecord record);
  NextStep gameEnd();
  NextStep gameOver();

  void tellPlayerDraw(const SingleGamePlayer& drawer);
  void tellPlayerOutCard(int seat);
  void tellPlayerOperator(int seat, CardValue card, int operation, int from);

  Players m_players;
  WallFactory m_generateCard;
  Listener m_dispatch;
  Settlement m_settlement;

  bool m_handRuns = false;
  bool m_notFirstGame = false;
  Wall m_lastcard;
  int m_currentOperaSeatId = kNobody;  // the seat whose turn it is
  bool m_hasToDiscard = false;         // that seat's discard is due
  CardValue m_currentCard = 0;         // the tile drawn or discarded last
  Claims m_playsCanOperaValue;
  Situation m_situation;
  // Reused for every draw of a robot, so that its list of one tile is allocated only once.
  ServerRecord m_robotsDraw = server::CurrentPlayer{.cards = {0}, .grabFinal = 1};

  static constexpr Millis kNever = std::numeric_limits<Millis>::max();
  Millis m_now = 0;
  Step m_pendingStep = Step::kNone;
  Millis m_pendingAt = kNever;
  std::vector<ClientCmdParam> m_commands;
  bool m_busy = false;

  RandomInt m_randomInt;
  Millis m_sendFaceAt = kNever;
};

}  // namespace rules
