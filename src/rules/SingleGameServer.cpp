#include "rules/SingleGameServer.h"

#include <algorithm>
#include <utility>

#include "rules/OperatType.h"
#include "rules/Robots.h"
#include "rules/SettlementRecords.h"

namespace rules {

namespace {

constexpr Next kWaitForPlayer{};
constexpr Next kDeal{Step::kDeal, 1500};
constexpr Next kFirstDraw{Step::kDraw, 4000};
constexpr Next kNextDraw{Step::kDraw, 0};
constexpr Next kReplacementDraw{Step::kReplacementDraw, 0};
constexpr Next kRobotDiscards{Step::kDiscard, 1500};
constexpr Next kAutoPlayDiscards{Step::kDiscard, 1000};
constexpr Next kDiscardAfterPeng{Step::kDiscard, 2000};
constexpr Next kClaimsSoon{Step::kClaims, 1500};
constexpr Next kClaimsNow{Step::kClaims, 0};

constexpr Millis kRobotsChatEvery = 18000;
constexpr int kDealtCards = 13;
constexpr int kDice = 10;
/// The table counts them down, but nothing happens when they are over.
constexpr int kSecondsShown = 10;
/// The third winner ends the hand, and the end record alone tells of that win.
constexpr int kLastWinner = 3;

constexpr int seatAfter(int seat) {
  return seat % 4 + 1;
}

}  // namespace

SingleGameServer::SingleGameServer(const std::array<Profile, 4>& profiles, Dealer generateCard,
                                   Listener dispatch)
    : players(profiles),
      generateCard(std::move(generateCard)),
      dispatch(std::move(dispatch)),
      settlement(players, kDi) {}

void SingleGameServer::create(Millis time, Chance chance) {
  now = time;
  busy = true;
  server::LoginRoomSuccess login;
  login.tai = login.di = kDi;
  login.totalQuan = 1;
  login.outCardTimeLimit = login.operationTime = kSecondsShown;
  login.mySeatId = kOwnSeat;
  login.myMoney = players[kOwnSeat].profile.userMoney;
  for (const SingleGamePlayer& player : players) {
    if (!player.profile.isRobot) continue;
    login.playerInfo.push_back(
        {player.seatid, player.seatid, 1, userinfoOf(player.profile), player.profile.userMoney});
  }
  dispatch(std::move(login));
  dispatch(server::LevelAndName{.level = 1, .tabletype = 1, .tableid = 1, .changname = "单机游戏"});
  robotsChance = std::move(chance);
  sendFaceAt = now + kRobotsChatEvery;
  busy = false;
  serveCommands();
}

// The own player's commands

void SingleGameServer::onMsgServerDeal(Millis time, const ClientCmdParam& command) {
  now = time;
  commands.push_back(command);
  serveCommands();
}

void SingleGameServer::serveCommands() {
  if (busy) return;
  busy = true;
  for (std::size_t i = 0; i < commands.size(); ++i) {
    const ClientCmdParam command = commands[i];
    std::visit([this](const auto& known) { onClientCmd(known); }, command);
  }
  commands.clear();
  busy = false;
}

void SingleGameServer::onClientCmd(const client::Ready&) {
  if (handRuns) return;
  if (notFirstGame) clearData();
  handRuns = true;
  dispatch(server::ReadyStart{kBankSeat});
  follow(kDeal);
}

void SingleGameServer::onClientCmd(const client::TakeOperation& answer) {
  Claim& own = playsCanOperaValue[kOwnSeat];
  if (!own.asked) return;
  if (answer.operatorValue == 0) return onPass();
  const int operation = bestOperation(answer.operatorValue & own.opValue);
  if (operation == 0) return;
  if (operation == QIANG_GANG_HU) return follow(robKong());
  // Better claims that already wait are carried out in its place.
  if (priorityOf(operation) >= playsCanOperaValue.bestMade()) {
    own.opera = operation;
    if (operation == AN_KONG || operation == BU_KONG) own.card = answer.cardValue;
  }
  follow(kClaimsNow);
}

void SingleGameServer::onPass() {
  Claim& own = playsCanOperaValue[kOwnSeat];
  if (currentOperaSeatId == kOwnSeat) return;  // whoever drew has to discard
  if (own.opValue == QIANG_GANG_HU) return follow(kReplacementDraw);
  if (pendingStep == Step::kClaims) return;  // better claims wait already
  own = {};
  follow(countdownOutCard());
}

void SingleGameServer::onClientCmd(const client::OutCard& discard) {
  SingleGamePlayer& own = players[kOwnSeat];
  if (currentOperaSeatId != kOwnSeat || !hasToDiscard || own.isAI) return;
  if (!isCard(discard.card) || own.hand.handcard.count(discard.card) == 0) return;
  own.minusCard(discard.card);
  follow(outCard(kOwnSeat, discard.card));
}

void SingleGameServer::onClientCmd(const client::RequestAi& request) {
  players[kOwnSeat].isAI = request.type == 1;
  if (request.type == 1 && currentOperaSeatId == kOwnSeat && hasToDiscard) follow(robotOutCard());
  dispatch(server::UserAi{kOwnSeat, request.type});
}

void SingleGameServer::onClientCmd(const client::UserChat& chat) {
  dispatch(server::UserChat{kOwnSeat, chat.msg});
}
void SingleGameServer::onClientCmd(const client::SendFace& face) {
  dispatch(server::SendFace{kOwnSeat, face.faceType});
}

// Steps and waits

void SingleGameServer::takeStep(Millis time) {
  now = time;
  busy = true;
  if (sendFaceAt <= now) {
    sendFaceAt = now + kRobotsChatEvery;
    dispatch(robotSendFaceOrChat(robotsChance));
  }
  if (pendingAt <= now) follow({pendingStep, 0});
  busy = false;
  if (!commands.empty()) serveCommands();
}

void SingleGameServer::follow(Next next) {
  while (next.step != Step::kNone && next.wait == 0) next = take(next.step);
  pendingStep = next.step;
  pendingAt = next.step == Step::kNone ? kNever : now + next.wait;
}

Next SingleGameServer::take(Step step) {
  switch (step) {
    case Step::kDeal:
      return startGame();
    case Step::kDraw:
      return sendCardToPlayer(calculateCurrentOperaSeatId());
    case Step::kReplacementDraw:
      return sendCardToPlayer(currentOperaSeatId);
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
  for (SingleGamePlayer& player : players) player.clear();
  settlement.clear();
  situation = {};
  currentOperaSeatId = 0;
  sendFaceAt = kNever;
}

Next SingleGameServer::startGame() {
  lastcard = generateCard();
  server::DealCard deal{kBankSeat, kDice};
  deal.cardList.reserve(kDealtCards);
  for (SingleGamePlayer& player : players) {
    for (int i = 0; i < kDealtCards; ++i) {
      const CardValue card = lastcard.draw();
      player.plusCard(card);
      if (player.seatid == kOwnSeat) deal.cardList.push_back(card);
    }
    player.setDingQueCard();
  }
  dispatch(std::move(deal));
  return kFirstDraw;
}

int SingleGameServer::calculateCurrentOperaSeatId() const {
  int seat = seatAfter(currentOperaSeatId);
  while (players[seat].ishu) seat = seatAfter(seat);
  return seat;
}

/// The seat draws, and the hand ends when there is nothing left to draw.
Next SingleGameServer::sendCardToPlayer(int seat) {
  if (lastcard.isEmpty()) return gameEnd();
  SingleGamePlayer& drawer = players[seat];
  playsCanOperaValue = {};
  currentOperaSeatId = seat;
  currentCard = lastcard.draw();
  if (seat != kBankSeat) situation.canTDhu = false;
  const int operations = drawer.calculateOperator(currentCard, true);
  drawer.plusCard(currentCard);
  if (operations) offer(drawer, operations);
  tellPlayerDraw(drawer);

  if (drawer.playsByItself() && operations) return countdownOutCard();
  hasToDiscard = true;
  if (!drawer.playsByItself()) return kWaitForPlayer;
  return drawer.profile.isRobot ? kRobotDiscards : kAutoPlayDiscards;
}

Next SingleGameServer::robotOutCard() {
  return outCard(currentOperaSeatId, players[currentOperaSeatId].AIOutCard());
}

Next SingleGameServer::outCard(int seat, CardValue card) {
  hasToDiscard = false;
  currentCard = card;
  playsCanOperaValue = {};
  for (SingleGamePlayer& player : players) {
    if (player.seatid == seat || player.ishu) continue;
    if (const int operations = player.calculateOperator(card, false)) offer(player, operations);
  }
  tellPlayerOutCard(seat);
  return countdownOutCard();
}

// Claims

void SingleGameServer::offer(const SingleGamePlayer& player, int operations) {
  playsCanOperaValue[player.seatid] = {operations, !player.playsByItself()};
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

/// The best claim goes first. Who plays by itself makes it; who was asked may take any time.
Next SingleGameServer::countdownOutCard() {
  const int highPriority = playsCanOperaValue.bestOffered();
  if (highPriority == 0) return kNextDraw;
  bool waitsForAnswer = false;
  for (Claim& claim : playsCanOperaValue) {
    if (priorityOf(claim.opValue) < highPriority) continue;
    if (claim.asked) {
      waitsForAnswer = true;
    } else {
      claim.opera = bestOperation(claim.opValue);
    }
  }
  return waitsForAnswer ? kWaitForPlayer : kClaimsSoon;
}

/// Carries out the claims that were made: one meld, or any number of wins.
Next SingleGameServer::countDownOperator() {
  const Claims claims = std::exchange(playsCanOperaValue, {});
  const int from = currentOperaSeatId;
  hasToDiscard = false;

  int winners = players.getHuCount();
  for (const Claim& claim : claims) winners += operatorValueHasHu(claim.opera);

  server::HuToTableRecord record;
  for (int seat = 1; seat <= 4; ++seat) {
    const Claim& claim = claims[seat];
    if (claim.opera == 0) continue;
    // There are only four of a tile, so at most one seat can want it for a meld.
    if (!operatorValueHasHu(claim.opera)) return makeMeld(players[seat], claim, from);
    const WinResult& win = playerHu(seat, claim.opera, currentCard, from);
    if (winners < kLastWinner) record.normalInfo.push_back(normalInfoOf(win));
  }
  return afterWins(std::move(record));
}

Next SingleGameServer::makeMeld(SingleGamePlayer& player, const Claim& claim, int from) {
  const bool ofOwnTiles = claim.opera == AN_KONG || claim.opera == BU_KONG;
  const CardValue card = player.meld(claim.opera, ofOwnTiles ? claim.card : currentCard);
  currentOperaSeatId = player.seatid;
  tellPlayerOperator(player.seatid, card, claim.opera, from);
  if (claim.opera == PUNG) {
    hasToDiscard = true;
    return player.playsByItself() ? kDiscardAfterPeng : kWaitForPlayer;
  }
  dispatch(gfxyToTableOf(settlement.playsGang(player.seatid, claim.opera, from)));
  return claim.opera == BU_KONG ? offerKong(player.seatid, card) : kReplacementDraw;
}

/// Whoever can win on the tile of an added kong may rob it.
Next SingleGameServer::offerKong(int maker, CardValue card) {
  server::HuToTableRecord record;
  for (SingleGamePlayer& player : players) {
    if (player.seatid == maker || player.ishu || !(player.calculateOperator(card, false) & QIANG)) continue;
    if (!player.playsByItself()) {
      offer(player, QIANG_GANG_HU);
      playsCanOperaValue[player.seatid].card = card;
      dispatch(server::OperationHint{QIANG_GANG_HU, card, maker});
      continue;
    }
    const WinResult& win = playerHu(player.seatid, QIANG_GANG_HU, card, maker);
    if (players.getHuCount() < kLastWinner) record.normalInfo.push_back(normalInfoOf(win));
  }
  if (currentOperaSeatId != maker) return afterWins(std::move(record));
  return playsCanOperaValue.bestOffered() ? kWaitForPlayer : kReplacementDraw;
}

Next SingleGameServer::robKong() {
  const CardValue card = playsCanOperaValue[kOwnSeat].card;
  playsCanOperaValue = {};
  const WinResult& win = playerHu(kOwnSeat, QIANG_GANG_HU, card, currentOperaSeatId);
  return afterWins({{normalInfoOf(win)}});
}

const WinResult& SingleGameServer::playerHu(int seat, int operation, CardValue card, int from) {
  const WinResult& win = settlement.playsHu(seat, operation, card, from, situation);
  tellPlayerOperator(seat, card, operation, from);
  currentOperaSeatId = seat;
  return win;
}

Next SingleGameServer::afterWins(server::HuToTableRecord record) {
  if (!record.normalInfo.empty()) dispatch(std::move(record));
  return players.getHuCount() < kLastWinner ? kNextDraw : gameOver();
}

// The end of the hand

Next SingleGameServer::gameEnd() {
  settlement.chaHuaZhu();
  settlement.chaDaJiao();
  return gameOver();
}

Next SingleGameServer::gameOver() {
  server::StopRoundRecord record = stopRoundRecordOf(players, settlement.getResult());
  for (const auto& seat : record.resuleInfoList) players[seat.userId].profile.userMoney = seat.totalMoney;
  playsCanOperaValue = {};
  handRuns = false;
  notFirstGame = true;
  dispatch(std::move(record));
  return kWaitForPlayer;
}

// What the table hears

void SingleGameServer::tellPlayerDraw(const SingleGamePlayer& drawer) {
  if (drawer.seatid != kOwnSeat) {
    auto& record = std::get<server::CurrentPlayer>(robotsDraw);
    record.userId = drawer.seatid;
    record.cards.front() = currentCard;
    dispatch(robotsDraw);
    return;
  }
  server::GrabCard record;
  record.lastCard = currentCard;
  record.operateValue = playsCanOperaValue[kOwnSeat].opValue;
  std::ranges::copy(drawer.an_gang, record.angang.begin());
  std::ranges::copy(drawer.bu_gang, record.bugang.begin());
  dispatch(std::move(record));
}

void SingleGameServer::tellPlayerOutCard(int seat) {
  server::OutCard record;
  record.userId = seat;
  record.card = currentCard;
  record.operateValue = playsCanOperaValue[kOwnSeat].opValue;
  dispatch(std::move(record));
  situation.discards(seat);
}

void SingleGameServer::tellPlayerOperator(int seat, CardValue card, int operation, int from) {
  dispatch(server::TakeOperation{seat, operation, card, from});
  situation = {false, seat, operation};
}

}  // namespace rules
