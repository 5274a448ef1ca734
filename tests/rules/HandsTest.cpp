#include <gtest/gtest.h>

#include <map>
#include <random>

#include "rules/OperatType.h"
#include "rules/SingleGameServer.h"

using namespace rules;

namespace {
// A table that is checked after every step.
class CheckedTable {
 public:
  explicit CheckedTable(bool answers) : m_answers(answers) {}

  void playHand() {
    m_hasEnded = false;
    send(client::Ready{});
    if (!m_answers) send(client::RequestAi{1});
    for (int steps = 0; !m_hasEnded && steps < 1000; ++steps) {
      if (const auto next = m_server.nextStepAt()) {
        m_server.takeStep(m_now = *next);
      } else {
        discardAnything();
      }
      if (!hasRightTiles()) return;
    }
    EXPECT_TRUE(m_hasEnded) << "the hand stands still";
  }

 private:
  void onRecord(const ServerRecord& record) {
    if (const auto* end = std::get_if<server::StopRoundRecord>(&record)) {
      Coins sum = 0;
      for (const auto& seat : end->resuleInfoList) {
        sum += seat.turnMoney;
        Coins& purse = m_purses[seat.userId];
        purse = std::max<Coins>(0, purse + seat.turnMoney);
        EXPECT_EQ(seat.totalMoney, purse);
      }
      EXPECT_EQ(sum, 0);
      m_hasEnded = true;
    }
    // A hasty player answers a record while the server is still sending it.
    if (m_answers && below(3) == 0) send(anyAnswer());
  }

  void send(const ClientCmdParam& command) { m_server.onMsgServerDeal(m_now, command); }

  ClientCmdParam anyAnswer() {
    switch (below(8)) {
      case 0:
        return client::RequestAi{below(2)};
      case 1:
      case 2:
        return client::OutCard{below(0x30)};
      case 3:
        return client::TakeOperation{};
      case 4:
        return client::Ready{};
      default:
        return client::TakeOperation{1 << below(12), below(0x30)};
    }
  }

  // Answers when the table waits for the player: passes on an offer, or discards a tile.
  void discardAnything() {
    send(client::TakeOperation{});
    for (CardValue card : m_server.getPlayers()[0].hand.handcard.inOrder()) {
      if (m_server.nextStepAt() || m_hasEnded) return;
      send(client::OutCard{card});
    }
  }

  // Checks the number of tiles: 14 for winners and the seat in turn, 13 for others. A meld counts as three.
  bool hasRightTiles() {
    int tooMany = 0;
    for (const SingleGamePlayer& player : m_server.getPlayers()) {
      const Melds& melds = player.hand.chipenggang;
      int sets = int(melds.pengs.size() + melds.kongs.size());
      for (CardValue kong : melds.kongs) sets -= int(std::ranges::count(melds.pengs, kong));
      const int tiles = player.hand.handcard.total() + 3 * sets;
      if (tiles == 0) continue;  // not dealt yet
      EXPECT_EQ(tiles, player.ishu || tiles == 14 ? 14 : 13) << "seat " << player.seatid;
      tooMany += tiles == 14 && !player.ishu;
    }
    EXPECT_LE(tooMany, 1);
    return !testing::Test::HasFailure();
  }

  int below(int count) { return std::uniform_int_distribution(0, count - 1)(m_random); }

  bool m_answers;
  std::map<int, Coins> m_purses;
  bool m_hasEnded = false;
  Millis m_now = 0;
  std::minstd_rand m_random{7};
  SingleGameServer m_server{{{{"", 0, 0, false}}},
                            [this] { return generateCard([this](int count) { return below(count); }); },
                            [this](const ServerRecord& record) { onRecord(record); }};
};

TEST(Rules, HandsOfRobots) {
  CheckedTable table(false);
  for (int hand = 0; hand < 100000 && !HasFailure(); ++hand) table.playHand();
}

TEST(Rules, HandsOfAHastyPlayer) {
  CheckedTable table(true);
  for (int hand = 0; hand < 20000 && !HasFailure(); ++hand) table.playHand();
}
}  // namespace
