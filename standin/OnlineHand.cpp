#include "standin/OnlineHand.h"

#include <algorithm>
#include <bit>
#include <utility>

#include "rules/OperatType.h"
#include "rules/SingleGameAI.h"

namespace online {

using namespace rules;
using Discard = server::ReconnectSuccess::Discard;

namespace {

// Pauses and thinking times, which `pace` shortens.
constexpr Millis kDiceRoll = 1500;
constexpr Millis kLookAtTiles = 2000;
constexpr Millis kBeforeFirstDraw = 1000;
constexpr Millis kThinking = 1500;
constexpr Millis kAfterWin = 1500;

// The players' times, which `pace` does not change.
constexpr Millis kNetworkAllowance = 1000;  // added to every time limit
constexpr Millis kSwapOpensAfter = 3000;    // the client opens the swap this long after the request
constexpr Millis kAutoPlayDelay = 2000;     // after a player has left or returned

constexpr int kDealtTiles = 13;
constexpr size_t kSwappedTiles = 3;
constexpr size_t kMostKongsOffered = 3;  // the client's pad has keys for no more
constexpr int kLastWinner = 3;

int seatAfter(int seat, int steps = 1) {
  return (seat + steps) % kSeats;
}

bool has(const std::vector<int>& cards, int card) {
  return std::ranges::count(cards, card) > 0;
}

}  // namespace

OnlineHand::OnlineHand(TableSeats& table, const RoomLevel& level, RandomSource& random, double pace)
    : m_table(table),
      m_level(level),
      m_random(random),
      m_pace(pace),
      m_cashier(table, m_players, level.stake) {
  for (int seat = 0; seat < kSeats; ++seat) player(seat).profile.isRobot = table.isRobot(seat);
}

void OnlineHand::begin(Millis now, int dealer) {
  m_now = now;
  m_turn = m_dealer = dealer;
  m_table.sendToAll(server::ReadyStart{dealer});
  after(kDiceRoll, &OnlineHand::deal);
}

// Time

Millis OnlineHand::nextStepAt() const {
  Millis next = m_stepAt;
  for (int seat = 0; seat < kSeats; ++seat) next = std::min(next, autoAnswerAt(seat));
  return next;
}

void OnlineHand::takeStep(Millis now) {
  m_now = now;
  if (m_stepAt <= now) {
    m_stepAt = kNever;
    return (this->*m_step)();
  }
  for (int seat = 0; seat < kSeats; ++seat)
    if (autoAnswerAt(seat) <= now) return answerFor(seat);
}

Millis OnlineHand::paced(Millis wait) const {
  return static_cast<Millis>(wait / m_pace);
}

void OnlineHand::after(Millis wait, Step step) {
  m_step = step;
  m_stepAt = m_now + paced(wait);
}

void OnlineHand::ask(int seat, Question question) {
  m_question = question;
  m_seats[seat].isAsked = true;
  m_seats[seat].askedAt = m_now;
  m_seats[seat].gotMoreTime = false;
}

bool OnlineHand::isAsked(int seat, Question question) const {
  return m_seats[seat].isAsked && m_question == question;
}

bool OnlineHand::isAnyAsked() const {
  return std::ranges::any_of(m_seats, &Seat::isAsked);
}

Millis OnlineHand::timeToAnswer() const {
  const Millis announced = 1000 * (m_question == Question::Claim ? kClaimTime : m_level.turnTime);
  return announced + kNetworkAllowance + (m_question == Question::Swap ? kSwapOpensAfter : 0);
}

Millis OnlineHand::autoAnswerAt(int seat) const {
  const Seat& asked = m_seats[seat];
  if (!asked.isAsked) return kNever;
  if (!playsByItself(seat)) return asked.askedAt + timeToAnswer();
  // Auto-play is the last to swap and to choose a suit, so that the player can still do it himself.
  if (asked.isAuto && (m_question == Question::Swap || m_question == Question::Suit)) {
    for (const Seat& other : m_seats)
      if (other.isAsked && !other.isAuto) return kNever;
  }
  const Millis pausedUntil = std::min(asked.autoPlayPausedUntil, asked.askedAt + timeToAnswer());
  return std::max(asked.askedAt + paced(kThinking), pausedUntil);
}

bool OnlineHand::playsByItself(int seat) const {
  return m_table.isRobot(seat) || m_seats[seat].isAuto;
}

// Auto-play

void OnlineHand::answerFor(int seat) {
  switch (m_question) {
    case Question::Swap:
      return submitSwap(seat, proposedSwap(seat));
    case Question::Suit:
      return declareSuit(seat, proposedSuit(seat));
    case Question::Claim:
      return claim(seat, playsByItself(seat) ? bestOperation(m_seats[seat].offers) : 0);
    case Question::Turn:
      if (!playsByItself(seat)) setAuto(seat, true);
      return playTurnFor(seat);
  }
}

void OnlineHand::playTurnFor(int seat) {
  if (const int best = bestOperation(m_seats[seat].offers)) return declareOnTurn(best, 0);
  if (m_seats[seat].hasWon) return discard(m_card);
  discard(SingleGameAI::recommandOutCard(tiles(seat), player(seat).dingQueType));
}

void OnlineHand::setAuto(int seat, bool isAuto) {
  if (std::exchange(m_seats[seat].isAuto, isAuto) != isAuto)
    m_table.sendToAll(server::UserAi{m_table.midOf(seat), isAuto});
}

void OnlineHand::endAutoPlay(int seat) {
  setAuto(seat, false);
  if (!m_seats[seat].isAsked || m_question == Question::Claim) return;
  giveMoreTime(seat);
  sendQuestion(seat);
}

// Restarts the player's time, once for each question, so that nobody can hold up the table for good.
void OnlineHand::giveMoreTime(int seat) {
  if (!std::exchange(m_seats[seat].gotMoreTime, true)) m_seats[seat].askedAt = m_now;
}

void OnlineHand::onPlayerLeft(Millis now, int seat) {
  m_seats[seat].autoPlayPausedUntil = now + kAutoPlayDelay;
  setAuto(seat, true);
}

// Players' messages

void OnlineHand::handleMessage(Millis now, int seat, const ClientCmdParam& param) {
  m_now = now;
  if (!std::visit([&](const auto& message) { return handle(seat, message); }, param))
    m_table.send(seat, server::InvalidOperation{});
}

bool OnlineHand::handle(int seat, const client::SwapCard& swap) {
  if (!isAsked(seat, Question::Swap) || !maySwap(seat, swap.swapCardList)) return false;
  submitSwap(seat, swap.swapCardList);
  return true;
}

bool OnlineHand::handle(int seat, const client::SelectQue& choice) {
  if (!isAsked(seat, Question::Suit) || choice.que < kCharacters || choice.que > kBamboo) return false;
  declareSuit(seat, static_cast<Suit>(choice.que));
  return true;
}

bool OnlineHand::handle(int seat, const client::OutCard& move) {
  if (!isAsked(seat, Question::Turn) || !mayDiscard(seat, move.card)) return false;
  discard(move.card);
  return true;
}

bool OnlineHand::handle(int seat, const client::TakeOperation& move) {
  // A late pass is no error. A pass in the player's turn restarts his time once, since he must still discard.
  if (move.operatorValue == 0) {
    if (isAsked(seat, Question::Turn) && std::exchange(m_seats[seat].offers, 0) != 0)
      m_seats[seat].askedAt = m_now;
    if (isAsked(seat, Question::Claim)) claim(seat, 0);
    return true;
  }
  if (!m_seats[seat].isAsked || !std::has_single_bit(static_cast<unsigned>(move.operatorValue))) return false;
  const int meant = operatorValueHasHu(move.operatorValue) ? kWins : move.operatorValue;
  const int operation = meant & m_seats[seat].offers;
  if (operation == 0) return false;
  if (operation == AN_KONG && !has(player(seat).an_gang, move.cardValue)) return false;
  if (operation == BU_KONG && !has(player(seat).bu_gang, move.cardValue)) return false;
  if (m_question == Question::Claim) {
    claim(seat, operation);
  } else {
    declareOnTurn(operation, move.cardValue);
  }
  return true;
}

bool OnlineHand::handle(int seat, const client::RequestAi& request) {
  if (request.type == 1) setAuto(seat, true);
  if (request.type == 0 && m_seats[seat].isAuto) endAutoPlay(seat);
  return true;
}

// Before the first draw

void OnlineHand::deal() {
  m_wall = m_random.nextWall();
  const int dice = 2 + m_random.below(6) + m_random.below(6);
  for (int seat = 0; seat < kSeats; ++seat) {
    server::DealCard dealt{m_dealer, dice};
    for (int i = 0; i < kDealtTiles; ++i) player(seat).plusCard(dealt.cardList.emplace_back(m_wall.draw()));
    player(seat).setDingQueCard();
    dealt.serviceFee = m_cashier.takeFee(seat, m_level.fee());
    m_table.send(seat, dealt);
  }
  after(kLookAtTiles, m_level.hasSwapThree ? &OnlineHand::askForSwaps : &OnlineHand::askForSuits);
}

void OnlineHand::askForSwaps() {
  for (int seat = 0; seat < kSeats; ++seat) {
    ask(seat, Question::Swap);
    sendQuestion(seat);
  }
}

void OnlineHand::askForSuits() {
  if (!m_level.hasMissingSuit) return draw();
  for (int seat = 0; seat < kSeats; ++seat) {
    ask(seat, Question::Suit);
    sendQuestion(seat);
  }
}

void OnlineHand::sendQuestion(int seat) {
  if (m_question == Question::Swap)
    m_table.send(seat, server::SwapReqCards{m_level.turnTime, proposedSwap(seat)});
  if (m_question == Question::Suit) m_table.send(seat, server::UserSelectQue{proposedSuit(seat)});
}

// Returns three tiles of the shortest suit that has at least three.
std::vector<int> OnlineHand::proposedSwap(int seat) const {
  const auto length = [&](Suit suit) {
    const size_t held = tiles(seat).total(suit);
    return held < kSwappedTiles ? SIZE_MAX : held;
  };
  const Suit shortest = std::ranges::min(kSuits, {}, length);
  std::vector<int> cards = tiles(seat).inOrder();
  std::erase_if(cards, [shortest](int card) { return suitOf(card) != shortest; });
  cards.resize(kSwappedTiles);
  return cards;
}

Suit OnlineHand::proposedSuit(int seat) const {
  return SingleGameAI::getDingQue(tiles(seat), {});
}

bool OnlineHand::maySwap(int seat, const std::vector<int>& cards) const {
  return cards.size() == kSwappedTiles && std::ranges::all_of(cards, [&](int card) {
           return isCard(card) && tiles(seat).count(card) >= std::ranges::count(cards, card);
         });
}

void OnlineHand::submitSwap(int seat, std::vector<int> cards) {
  m_seats[seat].isAsked = false;
  m_seats[seat].tilesToSwap = std::move(cards);
  if (!isAnyAsked()) swapTiles();
}

void OnlineHand::swapTiles() {
  const int steps = 1 + m_random.below(kSeats - 1);
  for (int seat = 0; seat < kSeats; ++seat) {
    const std::vector<int>& received = m_seats[seatAfter(seat, steps)].tilesToSwap;
    for (int card : m_seats[seat].tilesToSwap) player(seat).minusCard(card);
    for (int card : received) player(seat).plusCard(card);
    m_table.send(seat, server::SwapResCard{tiles(seat).inOrder(), received});
  }
  after(kLookAtTiles, &OnlineHand::askForSuits);
}

void OnlineHand::declareSuit(int seat, Suit suit) {
  m_seats[seat].isAsked = false;
  player(seat).dingQueType = suit;
  player(seat).hasDeclared = true;
  if (isAnyAsked()) return;
  server::SelectPai all;
  for (int each = 0; each < kSeats; ++each)
    all.choices.push_back({m_table.midOf(each), player(each).dingQueType});
  m_areSuitsSent = true;
  m_table.sendToAll(all);
  after(kBeforeFirstDraw, &OnlineHand::draw);
}

// Turns

void OnlineHand::nextDraws() {
  do {
    m_turn = seatAfter(m_turn);
  } while (hasFinished(m_turn));
  draw();
}

void OnlineHand::draw() {
  if (m_wall.isEmpty()) return runOutOfTiles();
  if (m_turn != m_dealer) m_situation.canTDhu = false;
  SingleGamePlayer& drawer = player(m_turn);
  m_card = m_wall.draw();
  int offers = offersTo(m_turn, m_card, true);
  drawer.plusCard(m_card);

  server::GrabCard drawn{.lastCard = m_card, .opTime = m_level.turnTime};
  // At most three kongs can be offered. Added ones, which are worth less, are dropped first.
  drawer.bu_gang.resize(std::min(drawer.bu_gang.size(), kMostKongsOffered - drawer.an_gang.size()));
  if (drawer.bu_gang.empty()) offers &= ~BU_KONG;
  if (offers & AN_KONG) std::ranges::copy(drawer.an_gang, drawn.angang.begin());
  if (offers & BU_KONG) std::ranges::copy(drawer.bu_gang, drawn.bugang.begin());
  drawn.operateValue = m_seats[m_turn].offers = offers;

  ask(m_turn, Question::Turn);
  m_table.send(m_turn, drawn);
  m_table.sendToAll(server::CurrentPlayer{m_table.midOf(m_turn), {0}}, m_turn);
}

// In blood flow, a seat that has won can only win again, and not meld.
int OnlineHand::offersTo(int seat, int card, bool isDrawn) {
  if (hasFinished(seat)) return 0;
  const int operations = player(seat).calculateOperator(card, isDrawn);
  return m_seats[seat].hasWon ? operations & kWins : operations;
}

bool OnlineHand::mayDiscard(int seat, int card) const {
  if (!isCard(card) || tiles(seat).count(card) == 0) return false;
  if (m_seats[seat].hasWon) return card == m_card;
  return !player(seat).holdsDeclaredSuit() || suitOf(card) == player(seat).dingQueType;
}

void OnlineHand::discard(int card) {
  m_seats[m_turn].isAsked = false;
  m_seats[m_turn].discards.push_back({card});
  player(m_turn).minusCard(card);
  m_card = card;
  m_situation.noteDiscard(m_turn);
  for (int seat = 0; seat < kSeats; ++seat) {
    const int offers = m_seats[seat].offers = seat == m_turn ? 0 : offersTo(seat, card, false);
    if (offers) ask(seat, Question::Claim);
    m_table.send(
        seat,
        server::OutCard{
            .userId = m_table.midOf(m_turn), .card = card, .operateValue = offers, .opTime = kClaimTime});
  }
  if (!isAnyAsked()) nextDraws();
}

void OnlineHand::declareOnTurn(int operation, int card) {
  m_seats[m_turn].isAsked = false;
  if (operation == ZI_MO) return win({m_turn}, ZI_MO);
  meld(m_turn, operation, card);
}

// Claims

void OnlineHand::claim(int seat, int operation) {
  m_seats[seat].isAsked = false;
  m_seats[seat].claim = operation;
  if (areClaimsDecided()) carryOutClaims();
}

// Returns false while a seat that is still asked could beat or equal the best claim so far.
bool OnlineHand::areClaimsDecided() const {
  int made = 0, open = 0;
  for (const Seat& seat : m_seats) {
    made |= seat.claim;
    if (seat.isAsked) open |= seat.offers;
  }
  return open == 0 || priorityOf(open) < priorityOf(made);
}

void OnlineHand::carryOutClaims() {
  std::vector<int> winners;
  int melder = 0, wanted = 0;  // at most one seat can meld the tile, as there are only four of it
  for (int steps = 1; steps < kSeats; ++steps) {
    const int seat = seatAfter(m_turn, steps);
    const int operation = std::exchange(m_seats[seat].claim, 0);
    m_seats[seat].isAsked = false;
    if (operatorValueHasHu(operation)) {
      winners.push_back(seat);
    } else if (operation) {
      melder = seat;
      wanted = operation;
    }
  }
  const bool isKong = std::exchange(m_canKongBeRobbed, false);
  if (!winners.empty()) return win(winners, isKong ? QIANG_GANG_HU : QIANG);
  if (wanted) return meld(melder, wanted, m_card);
  if (isKong) return draw();
  nextDraws();
}

void OnlineHand::meld(int seat, int operation, int card) {
  const int from = std::exchange(m_turn, seat);
  m_card = player(seat).meld(operation, card);
  if (from != seat) m_seats[from].discards.back().symbol = Discard::Claimed;
  sendOperation(seat, operation, from);
  if (operation == PUNG) {
    m_seats[seat].offers = 0;
    return ask(seat, Question::Turn);
  }
  m_seats[seat].kongs.push_back({m_card, operation == AN_KONG});
  m_table.sendToAll(m_cashier.payKong(seat, operation, from));
  sendBankrupts();
  if (operation == BU_KONG) return offerToRobKong();
  draw();
}

void OnlineHand::offerToRobKong() {
  for (int seat = 0; seat < kSeats; ++seat) {
    if (seat == m_turn || !(offersTo(seat, m_card, false) & QIANG)) continue;
    m_seats[seat].offers = QIANG_GANG_HU;
    ask(seat, Question::Claim);
    m_table.send(seat, server::OperationHint{QIANG_GANG_HU, m_card, m_turn});
  }
  m_canKongBeRobbed = isAnyAsked();
  if (!m_canKongBeRobbed) draw();
}

void OnlineHand::win(const std::vector<int>& winners, int operation) {
  const Situation situation = m_situation;  // copied, since sendOperation() changes m_situation
  server::HuToTableRecord2 record;
  for (int seat : winners) {
    sendOperation(seat, operation, m_turn);
    record.wins.push_back(m_cashier.payWin(seat, operation, m_card, m_turn, situation));
    m_seats[seat].hasWon = true;
    if (m_level.hasBloodFlow) {
      player(seat).ishu = false;
      player(seat).minusCard(m_card);
    }
  }
  takeWonTile(operation);
  m_table.sendToAll(record);
  sendBankrupts();
  if (m_firstWinner < 0) m_firstWinner = winners.front();
  m_turn = winners.back();
  after(kAfterWin, m_players.getHuCount() < kLastWinner ? &OnlineHand::nextDraws : &OnlineHand::end);
}

// Updates the seat that the winning tile came from. In blood flow, the tile is shown among its discards.
void OnlineHand::takeWonTile(int operation) {
  Seat& from = m_seats[m_turn];
  if (operation == QIANG_GANG_HU) {
    from.kongs.pop_back();
    player(m_turn).hand.chipenggang.kongs.pop_back();
  }
  if (operation == QIANG)
    from.discards.back().symbol = m_level.hasBloodFlow ? Discard::WonOn : Discard::Claimed;
  else if (m_level.hasBloodFlow)
    from.discards.push_back({m_card, Discard::WonOn});
}

void OnlineHand::sendOperation(int seat, int operation, int from) {
  m_table.sendToAll(server::TakeOperation{m_table.midOf(seat), operation, m_card, from == seat ? -1 : from});
  m_situation = {false, seat, operation};
}

void OnlineHand::sendBankrupts() {
  const server::Bankrupt bankrupt{m_cashier.markBankrupts()};
  if (!bankrupt.userIds.empty()) m_table.sendToAll(bankrupt);
}

// The end

void OnlineHand::runOutOfTiles() {
  // Marks all winners as out of the hand, even in blood flow, so that payPenalties() does not check them.
  for (int seat = 0; seat < kSeats; ++seat) player(seat).ishu = m_seats[seat].hasWon;
  m_cashier.payPenalties();
  end();
}

server::StopRoundRecord2 OnlineHand::endRecord() const {
  server::StopRoundRecord2 record = m_cashier.statement();
  for (server::StopRoundRecord2::Player& entry : record.playerList) {
    entry.cards = tiles(entry.seatId).inOrder();
    for (int card : pengsOf(entry.seatId)) entry.blockInfo.push_back({card, PUNG});
    // All kongs are marked as PUNG_KONG: the field is too narrow for the other kinds' flags.
    for (const auto& kong : m_seats[entry.seatId].kongs) entry.blockInfo.push_back({kong.card, PUNG_KONG});
  }
  return record;
}

// Leaves out pengs that have become kongs.
std::vector<int> OnlineHand::pengsOf(int seat) const {
  const Melds& melds = player(seat).hand.chipenggang;
  std::vector<int> pengs = melds.pengs;
  std::erase_if(pengs, [&](int card) { return has(melds.kongs, card); });
  return pengs;
}

// Coming back

server::ReconnectSuccess OnlineHand::onPlayerReturned(Millis now, int seat) {
  m_now = now;
  m_seats[seat].autoPlayPausedUntil = now + kAutoPlayDelay;
  // Turns auto-play on unless the player has won, as the client itself does after a return.
  setAuto(seat, !m_seats[seat].hasWon);

  server::ReconnectSuccess view{.mySeatId = seat,
                                .myMoney = m_table.coinsOf(seat),
                                .di = m_level.stake,
                                .outCardTimeLimit = m_level.turnTime,
                                .operationTime = kClaimTime,
                                .bankSeatId = m_dealer,
                                .remainCardCount = m_wall.remaining(),
                                .isXueLiu = m_level.hasBloodFlow,
                                .isSwap = m_level.hasSwapThree};
  for (int other = 0; other < kSeats; ++other) {
    if (other == seat) continue;
    server::ReconnectSuccess::Player& entry = view.playerInfo.emplace_back();
    describe(other, entry);
    entry.userId = m_table.midOf(other);
    entry.seatId = other;
    entry.isAi = m_seats[other].isAuto;
    entry.cardCount = tiles(other).total();
    entry.money = m_table.coinsOf(other);
    entry.isDingQue = m_areSuitsSent;
  }
  describe(seat, view.selfInfo);
  std::vector<int>& own = view.selfInfo.cardList = tiles(seat).inOrder();
  // The drawn tile comes last.
  if (const auto drawn = std::ranges::find(own, m_card); drawn != own.end() && isAsked(seat, Question::Turn))
    std::rotate(drawn, drawn + 1, own.end());
  return view;
}

// In the player's own turn, only a win is offered again: he can still declare a kong in a later turn.
void OnlineHand::sendOpenOffer(int seat) {
  const int offers = isAsked(seat, Question::Claim)  ? m_seats[seat].offers
                     : isAsked(seat, Question::Turn) ? m_seats[seat].offers & ZI_MO
                                                     : 0;
  if (offers != 0) m_table.send(seat, server::OperationHint{offers, m_card, m_turn});
}

void OnlineHand::describe(int seat, server::ReconnectSuccess::Seat& view) const {
  view.huInfo = m_cashier.winsOf(seat);
  if (!view.huInfo.empty()) {
    view.isHu = 1;
    view.huType = view.huInfo.back().huType;
    view.huCard = view.huInfo.back().huCard;
  }
  view.pengList = pengsOf(seat);
  view.gangList = m_seats[seat].kongs;
  view.outCardList = m_seats[seat].discards;
  view.isDingQue = player(seat).hasDeclared;
  view.dingQueType = player(seat).dingQueType;
}

}  // namespace online
