#pragma once
#include <gtest/gtest.h>

#include <deque>
#include <list>

#include "rules/OperatType.h"
#include "rules/SingleGameAI.h"
#include "standin/Lobby.h"
#include "wire/ServerMessages.h"

// A small client. It knows the table only from messages, and checks each against what it knows.
class TestClient : public Client {
 public:
  TestClient(Lobby& lobby, const Account& account) : id(account.mid), m_lobby(lobby), m_key(account.mtkey) {}

  template <GameMessage Message>
  void send(const Message& message) {
    sendBytes(packetOf(message).value());
  }
  void sendBytes(const std::string& bytes) {
    const Packet packet = readPacket(bytes);
    m_lobby.handleMessage(*this, packet.command, readClientMessage(packet));
  }
  // Handles the next message, and answers it if isAutomatic. Returns false if there is none.
  bool handleNextMessage() {
    if (m_inbox.empty()) return false;
    received.push_back(readServerMessage(readPacket(m_inbox.front())));
    m_inbox.pop_front();
    using C = TestClient;
    route(received.back(), this, &C::onLoggedIn, &C::onTableFound, &C::onSeated, &C::onPlayerJoined,
          &C::onPlayerLeft, &C::onRules, &C::onDealt, &C::onSwapRequest, &C::onSwapped, &C::onSuitRequest,
          &C::onSuits, &C::onDraw, &C::onOtherDraw, &C::onDiscard, &C::onMeld, &C::onRobOffer, &C::onKongPaid,
          &C::onWin, &C::onHandEnd, &C::onReconnect, &C::onReconnectInBloodFlow);
    return true;
  }

  // The last message of this kind, if one has come.
  template <GameMessage Message>
  const Message* last() const {
    for (auto it = received.rbegin(); it != received.rend(); ++it)
      if (const Message* message = it->template as<Message>()) return message;
    return nullptr;
  }

  int tileToDiscard() const { return hasWon ? m_drawn : rules::SingleGameAI::recommandOutCard(tiles, suit); }

  const int id;
  bool isAutomatic = true;
  bool isClosed = false;
  std::vector<ServerMsg> received;
  std::map<int, int64_t> coins;  // of everybody at the table, by id
  rules::HandCards tiles;
  rules::Suit suit = rules::kCharacters;
  bool hasWon = false;
  int wall = 0;

 private:
  void sendPacket(const std::string& packet) override { m_inbox.push_back(packet); }
  void close() override { isClosed = true; }

  template <GameMessage Message>
  void answer(const Message& message) {
    if (isAutomatic) send(message);
  }
  void countVisibleTile(int card) {
    ASSERT_TRUE(rules::isCard(card));
    EXPECT_LE(++m_seen[card], 4) << "a fifth " << card;
  }
  void removeTiles(int card, int copies = 1) {
    ASSERT_GE(tiles.count(card), copies);
    tiles.minusCard(card, copies);
  }
  void hold(const std::vector<int>& cards) {
    tiles = {};
    m_seen = {};
    for (int card : cards) tiles.plusCard(card);
    for (int card : cards) countVisibleTile(card);
  }
  void pay(int mid, int64_t change) {
    m_paymentSum += change;
    EXPECT_GE(coins.at(mid) += change, 0);
  }

  void onLoggedIn(const server::LoginSuccess& login) {
    if (login.isInGame) onTableFound({login.table});
  }
  void onTableFound(const server::JoinGame2& reply) {
    if (reply.table.isKnown()) send(client::LoginRoom{reply.table.roomId, id, m_key, R"({"nickName":"人"})"});
  }
  void onSeated(const server::LoginRoomSuccess& table) {
    coins = {{id, table.myMoney}};
    for (const auto& other : table.playerInfo) coins[other.userId] = other.money;
  }
  void onPlayerJoined(const server::UserLogin& other) {
    EXPECT_TRUE(coins.emplace(other.userId, other.money).second);
  }
  void onPlayerLeft(const server::UserLogout& other) { EXPECT_EQ(coins.erase(other.mid), 1u); }
  void onRules(const server::LevelAndName& level) { m_isBloodFlow = level.playType; }

  void onDealt(const server::DealCard& deal) {
    EXPECT_EQ(deal.cardList.size(), 13u);
    EXPECT_EQ(coins.size(), 4u);
    hold(deal.cardList);
    wall = 56;
    hasWon = false;
    for (auto& [mid, amount] : coins) amount -= deal.serviceFee.value();
    m_coinsAtDeal = coins;
  }
  void onSwapRequest(const server::SwapReqCards& ask) { answer(client::SwapCard{ask.swapCard}); }
  void onSwapped(const server::SwapResCard& result) {
    EXPECT_EQ(result.handCard.size(), 13u);
    hold(result.handCard);
  }
  void onSuitRequest(const server::UserSelectQue& ask) { answer(client::SelectQue{ask.recQue}); }
  void onSuits(const server::SelectPai& all) {
    for (const auto& choice : all.choices)
      if (choice.id == id) suit = static_cast<rules::Suit>(choice.type);
  }

  void onDraw(const server::GrabCard& draw) {
    EXPECT_GE(--wall, 0);
    EXPECT_TRUE(!hasWon || m_isBloodFlow);
    countVisibleTile(m_drawn = draw.lastCard.value());
    tiles.plusCard(m_drawn);
    EXPECT_EQ(tiles.total() % 3, 2);
    const int best = rules::bestOperation(draw.operateValue);
    if (!best) return answer(client::OutCard{tileToDiscard()});
    answer(client::TakeOperation{best, best == rules::AN_KONG ? draw.angang[0] : draw.bugang[0]});
  }
  void onOtherDraw(const server::CurrentPlayer& draw) {
    EXPECT_GE(--wall, 0);
    EXPECT_EQ(draw.cards, std::vector{0}) << "a secret";
  }
  void onDiscard(const server::OutCard& out) {
    if (out.userId == id) {
      removeTiles(out.card);
    } else {
      countVisibleTile(out.card);
    }
    if (out.operateValue) answer(client::TakeOperation{rules::bestOperation(out.operateValue), out.card});
  }
  void onRobOffer(const server::OperationHint& hint) {
    answer(client::TakeOperation{rules::QIANG, hint.card});
  }
  void onMeld(const server::TakeOperation& meld) {
    using namespace rules;
    if (operatorValueHasHu(meld.operateValue)) return;
    const int fromHand =
        std::map{std::pair<int, int>{PUNG, 2}, {PUNG_KONG, 3}, {AN_KONG, 4}, {BU_KONG, 1}}.at(
            meld.operateValue);
    for (int i = 0; i < fromHand; ++i) {
      if (meld.userId == id) {
        removeTiles(meld.card);
      } else {
        countVisibleTile(meld.card);
      }
    }
    if (meld.userId != id) return;
    EXPECT_NE(suitOf(meld.card), suit);
    if (meld.operateValue == PUNG) answer(client::OutCard{tileToDiscard()});
  }

  void onKongPaid(const server::GfxyToTable& kong) {
    pay(kong.userId, kong.userMoney);
    for (const auto& payer : kong.userList) pay(payer.userId, payer.gangMoney);
    EXPECT_EQ(m_paymentSum, 0);
  }
  void onWin(const server::HuToTableRecord2& record) {
    for (const auto& win : record.wins) {
      pay(win.mid, win.winMoney + win.hjzy);
      for (const auto& payer : win.beHu) pay(payer.mid, payer.loseMoney);
      if (win.mid != id) continue;
      hasWon = true;
      if (win.huType == server::WonOnDiscard) tiles.plusCard(win.huCard);
      EXPECT_TRUE(rules::Hand{tiles}.isComplete() && tiles.total(suit) == 0);
      if (m_isBloodFlow) removeTiles(win.huCard);
    }
    EXPECT_EQ(m_paymentSum, 0);
  }
  void onHandEnd(const server::StopRoundRecord2& end) {
    std::map<int, int64_t> rows;  // money by player, added up as in the result window
    int winners = 0;
    for (const auto& player : end.playerList) {
      winners += !player.huInfo.empty();
      rows[player.mid] += player.gfxyMoney;
      for (const auto& win : player.huInfo) {
        rows[player.mid] += win.winMoney;
        for (const auto& payer : win.beHu) rows[payer.mid] += payer.loseMoney;
      }
    }
    for (const auto& pig : end.huazhuList) {
      rows[pig.mid] += pig.huazhuMoney;
      rows[pig.beiChaMid] -= pig.huazhuMoney;
    }
    for (const auto& call : end.dajiaoList) {
      rows[call.mid] += call.dajiaoMoney;
      rows[call.beiChaMid] -= call.dajiaoMoney;
    }
    EXPECT_TRUE(wall == 0 || (winners == 3 && !m_isBloodFlow));
    for (const auto& player : end.playerList) {
      EXPECT_EQ(rows[player.mid], player.turnMoney);
      if (!m_coinsAtDeal.empty()) {
        EXPECT_EQ(m_coinsAtDeal[player.mid] + player.turnMoney, player.totalMoney);
      }
      if (player.mid == id) {
        EXPECT_EQ(player.cards, tiles.inOrder());
      }
      m_paymentSum += player.turnMoney;
      EXPECT_GE(coins.at(player.mid) = player.totalMoney, 0);
    }
    EXPECT_EQ(m_paymentSum, 0);
  }

  void onReconnectInBloodFlow(const server::ReconnectSuccessScXLCH& table) { onReconnect(table); }
  void onReconnect(const server::ReconnectSuccess& table) {
    coins = {{id, table.myMoney}};
    for (const auto& other : table.playerInfo) coins[other.userId] = other.money;
    m_coinsAtDeal.clear();
    hold(table.selfInfo.cardList);
    if (tiles.total() > 0) m_drawn = table.selfInfo.cardList.back();
    wall = table.remainCardCount;
    hasWon = table.selfInfo.isHu;
    suit = static_cast<rules::Suit>(table.selfInfo.dingQueType.value_or(0));
  }

  Lobby& m_lobby;
  std::string m_key;
  std::deque<std::string> m_inbox;
  bool m_isBloodFlow = false;
  int m_drawn = 0;
  std::array<int, 0x30> m_seen{};
  std::map<int, int64_t> m_coinsAtDeal;
  int64_t m_paymentSum = 0;  // the sum of all payments, which must be 0
};

// A lobby without sockets or a clock, and its clients.
struct LobbyFixture {
  TestClient& addClient(int64_t coins) {
    Account& account = accounts.findOrCreate(std::to_string(clients.size()), "人");
    account.money = coins;
    return clients.emplace_back(lobby, account);
  }
  void logIn(TestClient& client) {
    client.send(client::Login{.uid = client.id});
    handleMessages();
  }
  void join(TestClient& client, int level) {
    client.send(client::JoinGame2{.level = level});
    handleMessages();
  }
  TestClient& seat(int level) {
    TestClient& client = addClient(10 * findRoomLevel(level)->leastCoins);
    logIn(client);
    join(client, level);
    return client;
  }
  template <GameMessage Message>
  void send(TestClient& client, const Message& message) {
    client.send(message);
    handleMessages();
  }

  // Lets the clients handle and answer all messages.
  void handleMessages() {
    for (bool hasHandled = true; hasHandled;) {
      hasHandled = false;
      for (TestClient& client : clients) hasHandled |= client.handleNextMessage();
    }
  }
  bool step(online::Millis end = online::kNever - 1) {
    if (lobby.nextStepAt() > end) return false;
    lobby.advanceTo(now = std::max(now, lobby.nextStepAt()));
    handleMessages();
    return true;
  }
  void pass(online::Millis ms) {
    const online::Millis end = now + ms;
    while (step(end)) {
    }
    lobby.advanceTo(now = end);
  }
  // Advances time until the client has a message of this kind. Throws if nothing more will happen.
  template <GameMessage Message>
  Message until(TestClient& client) {
    while (!client.last<Message>())
      if (!step()) throw std::runtime_error("no " + commandName(Message::command));
    return *client.last<Message>();
  }

  Accounts accounts{""};  // never saved
  Lobby lobby{accounts, 1, {}};
  std::list<TestClient> clients;
  online::Millis now = 0;
};
