#include <gtest/gtest.h>

#include <algorithm>

#include "Notation.h"
#include "rules/OperatType.h"
#include "rules/SingleGameServer.h"

using namespace rules;

namespace {
std::string nameOf(int operation) {
  switch (operation) {
    case PUNG:
      return " pengs ";
    case PUNG_KONG:
      return " kongs ";
    case AN_KONG:
      return " kongs its own ";
    case BU_KONG:
      return " adds ";
    case QIANG_GANG_HU:
      return " robs ";
    default:
      return " wins on ";
  }
}

// Puts the server's messages about the play into words.
struct Words {
  std::string operator()(const server::GrabCard& draw) { return "1 draws " + textOf(*draw.lastCard); }
  std::string operator()(const server::CurrentPlayer& draw) {
    return std::to_string(draw.userId) + " draws " + textOf(draw.cards.front());
  }
  std::string operator()(const server::OutCard& discard) {
    return std::to_string(discard.userId) + " discards " + textOf(discard.card);
  }
  std::string operator()(const server::TakeOperation& claim) {
    return std::to_string(claim.userId) + nameOf(claim.operateValue) + textOf(claim.card);
  }
  std::string operator()(const server::OperationHint& hint) { return "1 may rob " + textOf(hint.card); }
  std::string operator()(const server::HuToTableRecord& record) {
    std::string text = "reported:";
    for (const auto& win : record.normalInfo) text += " " + std::to_string(win.userId);
    return text;
  }
  std::string operator()(const server::StopRoundRecord&) { return "end"; }
  std::string operator()(const server::UserAi& request) {
    return "auto-play " + std::to_string(request.aiType);
  }
  template <class Other>
  std::string operator()(const Other&) {
    return "";
  }
};

struct Answer {
  Millis at;
  ClientCmdParam command;
};

struct Case {
  const char* what;
  std::array<const char*, 4> hands;
  const char* draws;
  std::vector<Answer> answers;
  const char* expected;  // from the first draw on
};

// The hands, then the draws, then the tiles that are left.
Wall wallOf(const Case& game) {
  std::vector<CardValue> order;
  for (const char* hand : game.hands) {
    const std::vector<CardValue> dealt = cards(hand);
    EXPECT_EQ(dealt.size(), 13u) << hand;
    order.insert(order.end(), dealt.begin(), dealt.end());
  }
  const std::vector<CardValue> draws = cards(game.draws);
  order.insert(order.end(), draws.begin(), draws.end());
  for (Suit suit : kSuits) {
    for (int rank = 1; rank <= 9; ++rank) {
      const auto used = std::ranges::count(order, cardOf(suit, rank));
      EXPECT_LE(used, 4) << textOf(cardOf(suit, rank));
      order.insert(order.end(), 4 - used, cardOf(suit, rank));
    }
  }
  Wall::Cards cards{};
  std::copy_n(order.begin(), cards.size(), cards.begin());
  return Wall(cards);
}

std::string play(const Case& game, Millis until) {
  std::string events;
  Millis now = 0;
  std::array<Profile, 4> profiles;
  profiles[0].isRobot = false;
  SingleGameServer server(
      profiles, [&] { return wallOf(game); },
      [&](const ServerRecord& record) {
        const std::string words = std::visit(Words{}, record);
        if (!words.empty()) events += std::to_string(now) + " " + words + "\n";
      });
  const auto goOn = [&](Millis end) {
    for (auto next = server.nextStepAt(); next && *next <= end; next = server.nextStepAt())
      server.takeStep(now = *next);
    now = end;
  };
  server.onMsgServerDeal(0, client::Ready{});
  for (const Answer& answer : game.answers) {
    goOn(answer.at);
    server.onMsgServerDeal(now, answer.command);
  }
  goOn(until);
  return events;
}

ClientCmdParam discard(const char* tile) {
  return client::OutCard{card(tile)};
}
ClientCmdParam take(int operation, const char* tile = "c1") {
  return client::TakeOperation{operation, card(tile)};
}
const ClientCmdParam kPass = client::TakeOperation{};

// Player 1 waits for b5. Player 2 has no use for bamboo; player 3 holds a pair of b5, can claim a third, and
// draws the fourth later.
const std::array<const char*, 4> kB5{"c123456789 b4699", "c1478 c258 d246 d357", "b55137 d24689 d579",
                                     "c369 c258 d1357 d964"};
const char* const kB5Draws = "d1 b5 b2 d8 b3 b5";

const Case kCases[] = {
    {"a better claim is waited for, and taken at once",
     kB5,
     kB5Draws,
     {{6000, discard("d1")}, {60000, take(QIANG)}},
     "5500 1 draws d1\n6000 1 discards d1\n6000 2 draws b5\n7500 2 discards b5\n"
     "60000 1 wins on b5\n60000 reported: 1\n60000 2 draws b2\n"},
    {"a pass is final; the player may still rob the kong",
     kB5,
     kB5Draws,
     {{6000, discard("d1")},
      {20000, kPass},
      {20500, take(QIANG)},
      {26000, discard("d8")},
      {40000, take(QIANG_GANG_HU)}},
     "5500 1 draws d1\n6000 1 discards d1\n6000 2 draws b5\n7500 2 discards b5\n"
     "21500 3 pengs b5\n23500 3 discards b7\n23500 4 draws b2\n25000 4 discards b2\n"
     "25000 1 draws d8\n26000 1 discards d8\n26000 2 draws b3\n27500 2 discards b3\n"
     "27500 3 draws b5\n29000 3 adds b5\n29000 1 may rob b5\n"
     "40000 1 robs b5\n40000 reported: 1\n40000 2 draws "},
    {"or let it pass",
     kB5,
     kB5Draws,
     {{6000, discard("d1")}, {20000, kPass}, {26000, discard("d8")}, {40000, kPass}, {40001, kPass}},
     "5500 1 draws d1\n6000 1 discards d1\n6000 2 draws b5\n7500 2 discards b5\n"
     "21500 3 pengs b5\n23500 3 discards b7\n23500 4 draws b2\n25000 4 discards b2\n"
     "25000 1 draws d8\n26000 1 discards d8\n26000 2 draws b3\n27500 2 discards b3\n"
     "27500 3 draws b5\n29000 3 adds b5\n29000 1 may rob b5\n40000 3 draws "},
    {"a peng is lost to a win, which it only hurries",
     {"c147 c258 d55 d19 b159", "c1478 c258 b246 b357", "c123456789 d4699", "c369 b258 b1379 b964"},
     "b8 d5",
     {{6000, discard("b8")}, {7700, kPass}, {8000, take(PUNG)}},
     "5500 1 draws b8\n6000 1 discards b8\n6000 2 draws d5\n7500 2 discards d5\n"
     "8000 3 wins on d5\n8000 reported: 3\n8000 4 draws "},
    {"two winners on one discard; the third ends the hand",
     {"c234567 d234 d6781", "c123456789 b4699", "c147 c258 b1278 b378", "d123456789 b4611"},
     "b5 d1",
     {{6000, discard("b5")}, {9000, take(ZI_MO)}},
     "5500 1 draws b5\n6000 1 discards b5\n7500 2 wins on b5\n7500 4 wins on b5\n7500 reported: 2 4\n"
     "7500 1 draws d1\n9000 1 wins on d1\n9000 end\n"},
    {"the kong that was chosen",
     {"c11115555 d258 b14", "c2478 c28 d246 d3579", "b55137 d24689 d579", "c369 c28 d13578 d164"},
     "b9 b8",
     {{6000, take(AN_KONG, "c5")}, {7000, take(AN_KONG, "c5")}},
     "5500 1 draws b9\n6000 1 kongs its own c5\n6000 1 draws b8\n7000 1 kongs its own c1\n7000 1 draws "},
    {"auto-play discards, claims and is not asked",
     kB5,
     kB5Draws,
     {{6000, client::RequestAi{1}}, {7600, kPass}, {7700, client::RequestAi{0}}},
     "5500 1 draws d1\n6000 1 discards d1\n6000 2 draws b5\n6000 auto-play 1\n7500 2 discards b5\n"
     "7700 auto-play 0\n9000 1 wins on b5\n9000 reported: 1\n9000 2 draws b2\n"},
    {"what nobody waits for is dropped",
     kB5,
     kB5Draws,
     {{1000, client::Ready{}},
      {3000, discard("c1")},
      {5500, client::Ready{}},
      {5600, kPass},
      {5700, take(-1)},
      {5800, discard("b1")},
      {5900, client::OutCard{-77}},
      {6000, discard("d1")},
      {6000, discard("c1")}},
     "5500 1 draws d1\n6000 1 discards d1\n6000 2 draws b5\n7500 2 discards b5\n"},
};

TEST(Rules, Turns) {
  for (const Case& game : kCases) {
    const std::string events = play(game, 60000);
    EXPECT_EQ(events.substr(0, std::string(game.expected).size()), game.expected) << game.what << "\n"
                                                                                  << events;
  }
}
}  // namespace
