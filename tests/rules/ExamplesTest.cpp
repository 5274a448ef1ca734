#include <gtest/gtest.h>

#include <functional>

#include "Notation.h"
#include "rules/HandType.h"
#include "rules/OperatType.h"
#include "rules/Players.h"
#include "rules/Settlement.h"
#include "rules/SettlementRecords.h"
#include "rules/SingleGameAI.h"

using namespace rules;

namespace {
// What a seat may do, as text.

std::string namesOf(int operations) {
  std::string text;
  const std::pair<int, const char*> names[] = {{ZI_MO, "ZI_MO"},         {QIANG, "QIANG"},
                                               {PUNG_KONG, "PUNG_KONG"}, {AN_KONG, "AN_KONG"},
                                               {BU_KONG, "BU_KONG"},     {PUNG, "PUNG"}};
  for (const auto& [operation, name] : names) {
    if (operations & operation) text += (text.empty() ? "" : " ") + std::string(name);
  }
  return text.empty() ? "nothing" : text + ", priority " + std::to_string(priorityOf(operations));
}

SingleGamePlayer robot(const Hand& hand, Suit dingQueType = kBamboo) {
  SingleGamePlayer player;
  player.hand = hand;
  player.dingQueType = dingQueType;
  return player;
}

SingleGamePlayer own(const Hand& hand, Suit dingQueType = kBamboo) {
  SingleGamePlayer player = robot(hand, dingQueType);
  player.profile.isRobot = false;
  return player;
}

std::string onDiscard(SingleGamePlayer player, const std::string& tile) {
  return namesOf(player.calculateOperator(card(tile), false));
}

std::string onDraw(SingleGamePlayer player, const std::string& tile) {
  const int operations = player.calculateOperator(card(tile), true);
  player.plusCard(card(tile));
  std::string text = namesOf(operations) + "; kongs of " + textOf(player.an_gang) + textOf(player.bu_gang);
  const int best = bestOperation(operations);
  if (!operatorValueHasGang(best)) return text;
  text += "; makes " + textOf(player.meld(best, 0));
  return text + "; then " + namesOf(player.calculateOperator(card("b7"), true));
}

// What a hand is worth, as text.

std::string typeOf(const Hand& hand, Opening opening = Opening::kNone) {
  if (!hand.isCanZimoOrHu()) return "no win";
  const HandType& type = paiTypeWhenHu(hand, opening);
  return std::to_string(type.paiType) + ", fan " + std::to_string(type.fan);
}

std::string yesNo(bool answer) {
  return answer ? "yes" : "no";
}

std::string bestWait(SingleGamePlayer player) {
  return player.isDaJiao() ? "not ready" : "fan " + std::to_string(player.dajiaoMaxFan);
}

std::string discard(const std::string& tiles, Suit dingQueType, const std::string& keep = "") {
  return textOf(
      SingleGameAI::recommandOutCard(hand(tiles).handcard, dingQueType, keep.empty() ? 0 : card(keep)));
}

std::string missing(const std::string& tiles) {
  return std::string(1, "cdb"[SingleGameAI::getDingQue(hand(tiles).handcard, {})]);
}

// Payments, as text.

constexpr Situation kOpening{};
constexpr Situation kLater{false, 0, 0};

struct Table {
  Players players{{}};
  Settlement settlement{players, 50000};

  Table() {
    for (SingleGamePlayer& player : players) player.dingQueType = kBamboo;
  }

  std::string kong(int seat, int operation, int from) {
    const server::GfxyToTable record = gfxyToTableOf(settlement.addKong(seat, operation, from));
    std::string text =
        "gangType " + std::to_string(record.gangType) + ", " + std::to_string(record.userMoney) + " from";
    for (const auto& payer : record.userList) text += " " + std::to_string(payer.userId);
    return text;
  }

  std::string win(int seat, const Hand& hand, int operation, const std::string& tile, int from,
                  const Situation& situation) {
    players[seat].hand = hand;
    const WinResult& win = settlement.addWin(seat, operation, card(tile), from, situation);
    std::string text = "type " + std::to_string(win.type->paiType) + ", fan " + std::to_string(win.fan()) +
                       ", " + std::to_string(win.payers.front().money) + " from";
    for (const Payment& payer : win.payers) text += " " + std::to_string(idOf(payer.seat));
    return text;
  }

  // Each seat's id, whether it won, and its money from wins, from kongs and in all.
  std::string end() {
    std::string text;
    for (const auto& seat : stopRoundRecordOf(players, settlement.getResult()).resuleInfoList) {
      text += (text.empty() ? "" : "; ") + std::to_string(seat.userId) + (seat.isHu ? " won " : " lost ") +
              std::to_string(seat.winMoney) + " " + std::to_string(seat.gfxyMoney) + " " +
              std::to_string(seat.turnMoney);
    }
    return text;
  }
};

struct Example {
  const char* what;
  std::function<std::string()> got;
  const char* expected;
};

const Example kExamples[] = {
    // What a tile allows.
    {"two alike", [] { return onDiscard(robot(hand("c33 c5"), kDots), "c3"); }, "PUNG, priority 2"},
    {"three alike", [] { return onDiscard(robot(hand("c333 c5"), kDots), "c3"); },
     "PUNG_KONG PUNG, priority 3"},
    {"a robot leaves its missing suit", [] { return onDiscard(robot(hand("c333 c5"), kCharacters), "c3"); },
     "nothing"},
    {"the player does not", [] { return onDiscard(own(hand("c333 c5"), kCharacters), "c3"); },
     "PUNG_KONG PUNG, priority 3"},
    {"a robot wins in any suit", [] { return onDiscard(robot(hand("c33 d55"), kCharacters), "c3"); },
     "QIANG, priority 4"},
    {"a win goes before a kong", [] { return onDraw(own(hand("c1111 c23 d55 d678 d99")), "d9"); },
     "ZI_MO AN_KONG, priority 4; kongs of c1"},
    {"the first of two fours", [] { return onDraw(own(hand("c5555 d222 c18 d9 b15 b8")), "d2"); },
     "AN_KONG, priority 3; kongs of c5 d2; makes c5; then AN_KONG, priority 3"},
    {"a peng grows once", [] { return onDraw(own(hand("c147 d258 b369 d9", "c5")), "c5"); },
     "BU_KONG, priority 3; kongs of c5; makes c5; then nothing"},

    // The type of a winning hand.
    {"pairs of three suits", [] { return typeOf(hand("c1122 d3344 b556677")); }, "no win"},
    {"three suits with the pengs", [] { return typeOf(hand("c123 c456 c77", "d5 b5")); }, "no win"},
    {"two suits with the pengs", [] { return typeOf(hand("c123 c456 c77", "d5 d6")); }, "13, fan 1"},
    {"heavenly, whatever the tiles",
     [] { return typeOf(hand("c123 c456 c77", "d5 d6"), Opening::kHeavenly); }, "1, fan 6"},
    {"earthly, whatever the tiles", [] { return typeOf(hand("c1111 c2233 c5577 c99"), Opening::kEarthly); },
     "2, fan 6"},
    {"pairs of one suit with a four", [] { return typeOf(hand("c1111 c2233 c5577 c99")); }, "3, fan 6"},
    {"pairs with a four", [] { return typeOf(hand("c1111 c2233 c55 d7799")); }, "4, fan 5"},
    {"pairs of one suit", [] { return typeOf(hand("c1122 c3355 c6677 c99")); }, "5, fan 5"},
    {"pairs", [] { return typeOf(hand("c1122 c3355 d6677 d99")); }, "11, fan 3"},
    {"pairs that are runs as well", [] { return typeOf(hand("c112233 d445566 d88")); }, "11, fan 3"},
    {"an end in every set", [] { return typeOf(hand("c123 c789 c99", "c1 d9")); }, "10, fan 3"},
    {"an end in every set, one suit", [] { return typeOf(hand("c123 c123 c789 c99", "c1")); }, "6, fan 5"},
    {"a peng without an end", [] { return typeOf(hand("c123 c789 c99", "c1 d5")); }, "13, fan 1"},
    {"a single 1 left over", [] { return yesNo(hand("c1123 c789 d9").isDaiYaoJiu()); }, "no"},
    {"triplets of one suit", [] { return typeOf(hand("c111 c55", "c2 c3 c7")); }, "7, fan 4"},
    {"triplets of 2, 5 and 8", [] { return typeOf(hand("c222 c55", "d2 d8 c8")); }, "8, fan 4"},
    {"one suit", [] { return typeOf(hand("c123 c345 c55", "c7 c9")); }, "9, fan 3"},
    {"triplets", [] { return typeOf(hand("c111 c55", "c2 d3 d7")); }, "12, fan 2"},
    {"1-2-3-3-3 is a run and a pair", [] { return typeOf(hand("c12333", "c9 d5 d7")); }, "13, fan 1"},
    {"a four has no runs beside it", [] { return yesNo(hand("c1111 d55").isDuiDuiHu()); }, "yes"},
    {"and is still no triplet", [] { return yesNo(hand("c1111 d55").hasNoShunZi()); }, "no"},

    // The best win that a hand waits for.
    {"no tile completes it", [] { return bestWait(robot(hand("c147 d147 c258 d258 c9"))); }, "not ready"},
    {"the best of several tiles", [] { return bestWait(robot(hand("c2223", "d1 d5 d7"))); }, "fan 2"},
    {"one suit and a kong", [] { return bestWait(robot(hand("c2345678", "c1", "c9"))); }, "fan 4"},
    {"a fourth tile is no root yet", [] { return bestWait(robot(hand("c55546 d99", "d1 d7"))); }, "fan 1"},
    {"a robot never waits for its missing suit",
     [] { return bestWait(robot(hand("c46 d99", "d1 d2 d3"), kCharacters)); }, "not ready"},
    {"the player may", [] { return bestWait(own(hand("c46 d99", "d1 d2 d3"), kCharacters)); }, "fan 1"},
    {"even for a tile that is used up", [] { return bestWait(own(hand("c5555", "d1 d2 d9"))); }, "fan 2"},

    // What a robot discards, and which suit it gives up.
    {"the missing suit first", [] { return discard("c123 d5 b48", kBamboo, "b4"); }, "b4"},
    {"a loose tile", [] { return discard("c111 c234 c55 c9 d67", kBamboo); }, "c9"},
    {"the last of several pairs", [] { return discard("c22 c456 d33 d789", kBamboo); }, "d3"},
    {"the only pair stays with a run", [] { return discard("c22 c456 d789", kBamboo); }, "d7"},
    {"a tile to keep", [] { return discard("c111 c234 c55 c9 d67", kBamboo, "c9"); }, "d6"},
    {"the shortest suit", [] { return missing("c12345 d12345 b123"); }, "b"},
    {"the poorer of two short suits", [] { return missing("c1239 d5567 b12345"); }, "c"},
    {"the first of two equals", [] { return missing("c12345 d1239 b1239"); }, "d"},

    // Kong money.
    {"concealed, one seat out",
     [] {
       Table table;
       table.players[1].ishu = true;
       return table.kong(0, AN_KONG, 0);
     },
     "gangType 2, 200000 from 3 4"},
    {"added, one seat out",
     [] {
       Table table;
       table.players[1].ishu = true;
       return table.kong(0, BU_KONG, 0);
     },
     "gangType 1, 100000 from 3 4"},

    // Wins.
    {"plain and self-drawn",
     [] {
       Table table;
       const std::string win = table.win(1, hand("c123 c456 c77", "d5 d6"), ZI_MO, "c7", 1, kLater);
       return win + "; " + table.end();
     },
     "type 13, fan 1, 100000 from 1 3 4; "
     "2 won 300000 0 300000; 1 lost 0 0 -100000; 3 lost 0 0 -100000; 4 lost 0 0 -100000"},
    {"one suit with a kong and a root",
     [] { return Table().win(1, hand("c11123 c456 c77", "", "c9"), QIANG, "c1", 2, kLater); },
     "type 9, fan 5, 800000 from 3"},
    {"the named root does not count again",
     [] { return Table().win(1, hand("c1111 c2233 c55 d779"), QIANG, "d9", 2, kLater); },
     "type 4, fan 5, 800000 from 3"},
    {"the dealer's first draw",
     [] { return Table().win(0, hand("c1111 c2233 c5577 c99"), ZI_MO, "c9", 0, kOpening); },
     "type 1, fan 6, 1600000 from 2 3 4"},
    {"the dealer's first discard",
     [] { return Table().win(2, hand("c1123 c456 c789 d123"), QIANG, "c1", 0, kOpening); },
     "type 2, fan 6, 1600000 from 1"},
    {"the discard after a kong hands its money on, to the first winner alone",
     [] {
       Table table;
       const Hand waiting = hand("c123 c456 c7", "d5 d6");
       table.kong(1, PUNG_KONG, 0);
       const std::string first = table.win(2, waiting, QIANG, "c7", 1, {false, 1, PUNG_KONG});
       const std::string second = table.win(3, waiting, QIANG, "c7", 1, {false, 2, QIANG});
       return first + "; " + second + "; " + table.end();
     },
     "type 13, fan 2, 200000 from 2; type 13, fan 1, 50000 from 2; "
     "3 won 100000 100000 200000; 4 won 50000 0 50000; 1 lost 0 -100000 -100000; 2 lost 0 0 -150000"},

    // The end of the hand.
    {"a winner, a flower pig, an unready seat with a kong and a ready one",
     [] {
       Table table;
       table.players[0].ishu = true;
       table.players[1].hand = hand("c147 d147 b147 c258 d2");
       table.players[2].hand = hand("c147 d147 c258 d2", "", "d9");
       table.players[3].hand = hand("c2345678", "c1 c9");
       table.kong(2, AN_KONG, 2);
       table.settlement.chaHuaZhu();
       table.settlement.chaDaJiao();
       table.players[0].ishu = false;  // or end() would leave out seat 0, which has no recorded win
       return table.end();
     },
     "1 lost 0 0 0; 2 lost 0 0 -1600000; 3 lost 0 0 600000; 4 lost 0 0 1000000"},
    {"without these checks every kong stands",
     [] {
       Table table;
       table.players[2].hand = hand("c147 d147 c258 d2", "", "d9");
       table.kong(2, AN_KONG, 2);
       return table.end();
     },
     "1 lost 0 -100000 -100000; 2 lost 0 -100000 -100000; 3 lost 0 300000 300000; 4 lost 0 -100000 -100000"},
};

TEST(Rules, WorkedExamples) {
  for (const Example& example : kExamples) EXPECT_EQ(example.got(), example.expected) << example.what;
}
}  // namespace
