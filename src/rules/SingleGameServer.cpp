#include "rules/SingleGameServer.h"

#include <algorithm>
#include <utility>

#include "rules/OperatType.h"
#include "rules/Robots.h"
#include "rules/SettlementRecords.h"

namespace rules {

namespace {
constexpr NextStep kWaitForPlayer{};
constexpr NextStep kDeal{Step::kDeal, 1500};
constexpr NextStep kFirstDraw{Step::kDraw, 4000};
constexpr NextStep kNextDraw{Step::kDraw, 0};
constexpr NextStep kReplacementDraw{Step::kReplacementDraw, 0};
constexpr NextStep kRobotDiscards{Step::kDiscard, 1500};
constexpr NextStep kAutoPlayDiscards{Step::kDiscard, 1000};
constexpr NextStep kDiscardAfterPeng{Step::kDiscard, 2000};
constexpr NextStep kClaimsSoon{Step::kClaims, 1500};
constexpr NextStep kClaimsNow{Step::kClaims, 0};

constexpr Millis kRobotsChatEvery = 18000;
constexpr int kDealtCards = 13;
constexpr int kDice = 10;
// The table counts these seconds down, but nothing happens at their end.
constexpr int kSecondsShown = 10;
// The third win ends the hand. Only the end record reports it, unless the player wins by robbing a kong.
constexpr int kLastWinner = 3;

constexpr int seatAfter(int seat) {
  return (seat + 1) % 4;
}
}  // namespace

SingleGameServer::SingleGameServer(const std::array<Profile, 4>& profiles, WallFactory generateCard,
                                   Listener dispatch)
    : m_players(profiles),
      m_generateCard(std::move(generateCard)),
      m_dispatch(std::move(dispatch)),
      m_settlement(m_players, kDi) {}

void SingleGameServer::create(Millis time, RandomInt chance) {
  m_now = time;
  m_busy = true;
  server::LoginRoomSuccess login;
  login.tai = login.di = kDi;
  login.totalQuan = 1;
  login.outCardTimeLimit = login.operationTime = kSecondsShown;
  login.mySeatId = idOf(kOwnSeat);
  login.myMoney = m_players[kOwnSeat].profile.userMoney;
  for (const SingleGamePlayer& player : m_players) {
    if (!player.profile.isRobot) continue;
    login.playerInfo.push_back(
        {idOf(player.seatid), idOf(player.seatid), 1, userinfoOf(player.profile), player.profile.userMoney});
  }
  m_dispatch(std::move(login));
  m_dispatch(server::LevelAndName{.level = 1, .tabletype = 1, .tableid = 1, .changname = "单机游戏"});
  m_randomInt = std::move(chance);
  m_sendFaceAt = m_now + kRobotsChatEvery;
  m_busy = false;
  serveCommands();
}

// The player's commands

void SingleGameServer::onMsgServerDeal(Millis time, const ClientCmdParam& command) {
  m_now = time;
  m_commands.push_back(command);
  serveCommands();
}

void SingleGameServer::serveCommands() {
  if (m_busy) return;
  m_busy = true;
  for (std::size_t i = 0; i < m_commands.size(); ++i) {
    const ClientCmdParam command = m_commands[i];
    std::visit([this](const auto& known) { onClientCmd(known); }, command);
  }
  m_commands.clear();
  m_busy = false;
}

void SingleGameServer::onClientCmd(const client::Ready&) {
  if (m_handRuns) return;
  if (m_notFirstGame) clearData();
  m_handRuns = true;
  m_dispatch(server::ReadyStart{idOf(kBankSeat)});
  schedule(kDeal);
}

void SingleGameServer::onClientCmd(const client::TakeOperation& answer) {
  Claim& own = m_playsCanOperaValue[kOwnSeat];
  if (!own.asked) return;
  if (answer.operatorValue == 0) return onPass();
  const int operation = bestOperation(answer.operatorValue & own.opValue);
  if (operation == 0) return;
  if (operation == QIANG_GANG_HU) return schedule(robKong());
  // The player's claim counts only if no better claim is already waiting.
  if (priorityOf(operation) >= m_playsCanOperaValue.bestMade()) {
    own.opera = operation;
    if (operation == AN_KONG || operation == BU_KONG) own.card = answer.cardValue;
  }
  schedule(kClaimsNow);
}

void SingleGameServer::onPass() {
  Claim& own = m_playsCanOperaValue[kOwnSeat];
  if (m_currentOperaSeatId == kOwnSeat) return;  // in his own turn the player still has to discard
  if (own.opValue == QIANG_GANG_HU) return schedule(kReplacementDraw);
  if (m_pendingStep == Step::kClaims) return;  // a better claim is already waiting
  own = {};
  schedule(countdownOutCard());
}

void SingleGameServer::onClientCmd(const client::OutCard& discard) {
  SingleGamePlayer& own = m_players[kOwnSeat];
  if (m_currentOperaSeatId != kOwnSeat || !m_hasToDiscard || own.isAI) return;
  if (!isCard(discard.card) || own.hand.handcard.count(discard.card) == 0) return;
  own.minusCard(discard.card);
  schedule(outCard(kOwnSeat, discard.card));
}

void SingleGameServer::onClientCmd(const client::RequestAi& request) {
  m_players[kOwnSeat].isAI = request.type == 1;
  if (request.type == 1 && m_currentOperaSeatId == kOwnSeat && m_hasToDiscard) schedule(robotOutCard());
  m_dispatch(server::UserAi{idOf(kOwnSeat), request.type});
}

void SingleGameServer::onClientCmd(const client::UserChat& chat) {
  m_dispatch(server::UserChat{idOf(kOwnSeat), chat.msg});
}
void SingleGameServer::onClientCmd(const client::SendFace& face) {
  m_dispatch(server::SendFace{idOf(kOwnSeat), face.faceType});
}

// Steps and waits

void SingleGameServer::takeStep(Millis time) {
  m_now = time;
  m_busy = true;
  if (m_sendFaceAt <= m_now) {
    m_sendFaceAt = m_now + kRobotsChatEvery;
    m_dispatch(robotSendFaceOrChat(m_randomInt));
  }
  if (m_pendingAt <= m_now) schedule({m_pendingStep, 0});
  m_busy = false;
  if (!m_commands.empty()) serveCommands();
}

void SingleGameServer::schedule(NextStep next) {
  while (next.step != Step::kNone && next.wait == 0) next = runStep(next.step);
  m_pendingStep = next.step;
  m_pendingAt = next.step == Step::kNone ? kNever : m_now + next.wait;
}

NextStep SingleGameServer::runStep(Step step) {
  switch (step) {
    case Step::kDeal:
      return startGame();
    case Step::kDraw:
      return sendCardToPlayer(calculateCurrentOperaSeatId());
    case Step::kReplacementDraw:
      return sendCardToPlayer(m_currentOperaSeatId);
    case Step::kDiscard:
      return robotOutCard();
    case Step::kClaims:
      return countDownOperator();
    case Step::kNone:
      break;
  }
  return kWaitForPlayer;
}

// Deal, draw, discard

void SingleGameServer::clearData() {
  for (SingleGamePlayer& player : m_players) player.clear();
  m_settlement.clear();
  m_situation = {};
  m_currentOperaSeatId = kNobody;
  m_sendFaceAt = kNever;
}

NextStep SingleGameServer::startGame() {
  m_lastcard = m_generateCard();
  server::DealCard deal{idOf(kBankSeat), kDice};
  deal.cardList.reserve(kDealtCards);
  for (SingleGamePlayer& player : m_players) {
    for (int i = 0; i < kDealtCards; ++i) {
      const CardValue card = m_lastcard.draw();
      player.plusCard(card);
      if (player.seatid == kOwnSeat) deal.cardList.push_back(card);
    }
    player.setDingQueCard();
  }
  m_dispatch(std::move(deal));
  return kFirstDraw;
}

int SingleGameServer::calculateCurrentOperaSeatId() const {
  int seat = seatAfter(m_currentOperaSeatId);
  while (m_players[seat].ishu) seat = seatAfter(seat);
  return seat;
}

// The seat draws a tile, or the hand ends if none is left.
NextStep SingleGameServer::sendCardToPlayer(int seat) {
  if (m_lastcard.isEmpty()) return gameEnd();
  SingleGamePlayer& drawer = m_players[seat];
  m_playsCanOperaValue = {};
  m_currentOperaSeatId = seat;
  m_currentCard = m_lastcard.draw();
  if (seat != kBankSeat) m_situation.canTDhu = false;
  const int operations = drawer.calculateOperator(m_currentCard, true);
  drawer.plusCard(m_currentCard);
  if (operations) offer(drawer, operations);
  tellPlayerDraw(drawer);

  if (drawer.playsByItself() && operations) return countdownOutCard();
  m_hasToDiscard = true;
  if (!drawer.playsByItself()) return kWaitForPlayer;
  return drawer.profile.isRobot ? kRobotDiscards : kAutoPlayDiscards;
}

NextStep SingleGameServer::robotOutCard() {
  return outCard(m_currentOperaSeatId, m_players[m_currentOperaSeatId].AIOutCard());
}

NextStep SingleGameServer::outCard(int seat, CardValue card) {
  m_hasToDiscard = false;
  m_currentCard = card;
  m_playsCanOperaValue = {};
  for (SingleGamePlayer& player : m_players) {
    if (player.seatid == seat || player.ishu) continue;
    if (const int operations = player.calculateOperator(card, false)) offer(player, operations);
  }
  tellPlayerOutCard(seat);
  return countdownOutCard();
}

// Claims

void SingleGameServer::offer(const SingleGamePlayer& player, int operations) {
  m_playsCanOperaValue[player.seatid] = {operations, !player.playsByItself()};
}

int SingleGameServer::Claims::bestOffered() const {
  int operations = 0;
  for (const Claim& claim : *this) operations |= claim.opValue;
  return priorityOf(operations);
}

int SingleGameServer::Claims::bestMade() const {
  int operations = 0;
  for (const Claim& claim : *this) operations |= claim.opera;
  return priorityOf(operations);
}

// Only seats with the best offer decide: robots and auto-play accept it, and the player has no time limit.
NextStep SingleGameServer::countdownOutCard() {
  const int highPriority = m_playsCanOperaValue.bestOffered();
  if (highPriority == 0) return kNextDraw;
  bool waitsForAnswer = false;
  for (Claim& claim : m_playsCanOperaValue) {
    if (priorityOf(claim.opValue) < highPriority) continue;
    if (claim.asked) {
      waitsForAnswer = true;
    } else {
      claim.opera = bestOperation(claim.opValue);
    }
  }
  return waitsForAnswer ? kWaitForPlayer : kClaimsSoon;
}

// Carries out the claims that were made: one meld, or any number of wins.
NextStep SingleGameServer::countDownOperator() {
  const Claims claims = std::exchange(m_playsCanOperaValue, {});
  const int from = m_currentOperaSeatId;
  m_hasToDiscard = false;

  int winners = m_players.getHuCount();
  for (const Claim& claim : claims) winners += operatorValueHasHu(claim.opera);

  server::HuToTableRecord record;
  for (int seat = 0; seat < 4; ++seat) {
    const Claim& claim = claims[seat];
    if (claim.opera == 0) continue;
    // There are only four of each tile, so at most one seat can want this one for a meld.
    if (!operatorValueHasHu(claim.opera)) return makeMeld(m_players[seat], claim, from);
    const WinResult& win = playerHu(seat, claim.opera, m_currentCard, from);
    if (winners < kLastWinner) record.normalInfo.push_back(normalInfoOf(win));
  }
  return afterWins(std::move(record));
}

NextStep SingleGameServer::makeMeld(SingleGamePlayer& player, const Claim& claim, int from) {
  const bool ofOwnTiles = claim.opera == AN_KONG || claim.opera == BU_KONG;
  const CardValue card = player.meld(claim.opera, ofOwnTiles ? claim.card : m_currentCard);
  m_currentOperaSeatId = player.seatid;
  tellPlayerOperator(player.seatid, card, claim.opera, from);
  if (claim.opera == PUNG) {
    m_hasToDiscard = true;
    return player.playsByItself() ? kDiscardAfterPeng : kWaitForPlayer;
  }
  m_dispatch(gfxyToTableOf(m_settlement.addKong(player.seatid, claim.opera, from)));
  return claim.opera == BU_KONG ? offerKong(player.seatid, card) : kReplacementDraw;
}

// Lets each seat that can win on the tile of an added kong rob it.
NextStep SingleGameServer::offerKong(int maker, CardValue card) {
  server::HuToTableRecord record;
  for (SingleGamePlayer& player : m_players) {
    if (player.seatid == maker || player.ishu || !(player.calculateOperator(card, false) & QIANG)) continue;
    if (!player.playsByItself()) {
      offer(player, QIANG_GANG_HU);
      m_playsCanOperaValue[player.seatid].card = card;
      m_dispatch(server::OperationHint{QIANG_GANG_HU, card, idOf(maker)});
      continue;
    }
    const WinResult& win = playerHu(player.seatid, QIANG_GANG_HU, card, maker);
    if (m_players.getHuCount() < kLastWinner) record.normalInfo.push_back(normalInfoOf(win));
  }
  if (m_currentOperaSeatId != maker) return afterWins(std::move(record));
  return m_playsCanOperaValue.bestOffered() ? kWaitForPlayer : kReplacementDraw;
}

NextStep SingleGameServer::robKong() {
  const CardValue card = m_playsCanOperaValue[kOwnSeat].card;
  m_playsCanOperaValue = {};
  const WinResult& win = playerHu(kOwnSeat, QIANG_GANG_HU, card, m_currentOperaSeatId);
  return afterWins({{normalInfoOf(win)}});
}

const WinResult& SingleGameServer::playerHu(int seat, int operation, CardValue card, int from) {
  const WinResult& win = m_settlement.addWin(seat, operation, card, from, m_situation);
  tellPlayerOperator(seat, card, operation, from);
  m_currentOperaSeatId = seat;
  return win;
}

NextStep SingleGameServer::afterWins(server::HuToTableRecord record) {
  if (!record.normalInfo.empty()) m_dispatch(std::move(record));
  return m_players.getHuCount() < kLastWinner ? kNextDraw : gameOver();
}

// The end of the hand

NextStep SingleGameServer::gameEnd() {
  m_settlement.chaHuaZhu();
  m_settlement.chaDaJiao();
  return gameOver();
}

NextStep SingleGameServer::gameOver() {
  server::StopRoundRecord record = stopRoundRecordOf(m_players, m_settlement.getResult());
  for (SingleGamePlayer& player : m_players)
    player.profile.userMoney = player.moneyAfter(m_settlement.getResult().turnMoney(player.seatid));
  m_playsCanOperaValue = {};
  m_handRuns = false;
  m_notFirstGame = true;
  m_dispatch(std::move(record));
  return kWaitForPlayer;
}

// Messages to the table

void SingleGameServer::tellPlayerDraw(const SingleGamePlayer& drawer) {
  if (drawer.seatid != kOwnSeat) {
    auto& record = std::get<server::CurrentPlayer>(m_robotsDraw);
    record.userId = idOf(drawer.seatid);
    record.cards.front() = m_currentCard;
    m_dispatch(m_robotsDraw);
    return;
  }
  server::GrabCard record;
  record.lastCard = m_currentCard;
  record.operateValue = m_playsCanOperaValue[kOwnSeat].opValue;
  std::ranges::copy(drawer.an_gang, record.angang.begin());
  std::ranges::copy(drawer.bu_gang, record.bugang.begin());
  m_dispatch(std::move(record));
}

void SingleGameServer::tellPlayerOutCard(int seat) {
  server::OutCard record;
  record.userId = idOf(seat);
  record.card = m_currentCard;
  record.operateValue = m_playsCanOperaValue[kOwnSeat].opValue;
  m_dispatch(std::move(record));
  m_situation.noteDiscard(seat);
}

void SingleGameServer::tellPlayerOperator(int seat, CardValue card, int operation, int from) {
  m_dispatch(server::TakeOperation{idOf(seat), operation, card, idOf(from)});
  m_situation = {false, seat, operation};
}

}  // namespace rules
