/*
 * Checks how a table's tiles are placed, chosen and moved by driving a MahjongManager with table
 * events, keys and fingers, then reading back what it draws. A table test usually starts with
 * hold(), which builds a fresh table; later calls change it, and pass() moves the clock, since
 * nothing is animated until then. Results are compared as short text such as "c1 ^c2", taken from
 * where each tile is bound, or as the facts from shownTiles(). Tiles that the table sends out
 * arrive in `went` through a callback. The last two tests feed in random moves, one against a
 * separately kept record of the hand and one against general limits.
 */
#include <algorithm>
#include <random>

#include "core/Press.h"
#include "data/GameConstant.h"
#include "data/PlayerManager.h"
#include "rules/Notation.h"
#include "support/LongRun.h"
#include "support/TestEngine.h"
#include "tiles/Mahjong.h"
#include "tiles/MahjongManager.h"
#include "tiles/SwapChooser.h"

namespace {
using Random = std::mt19937;

// Streams print six significant digits by default, so 1206.1111 becomes "1206.11" and 65.0 becomes
// "65". The expected texts depend on this.
std::string textOf(Point point) {
  return (std::ostringstream() << point.x << " " << point.y).str();
}

// A screen with nothing but the tiles of a table.
struct Tiles : testing::Test {
  Tiles() { clear(); }
  void clear() {
    // The old table, if there is one, gets half a second to finish its movements before the new
    // one replaces it.
    pass(500);
    tiles = make<MahjongManager>();
    tiles->addToRoot();
    tiles->setOnOutCard(nullptr, [this](CardValue card) { went.push_back(card); });
    // Emptied last, so that nothing the old table sent out while time passed is counted for the
    // new one.
    went.clear();
  }
  // Gives the player this hand, and the others 13 tiles each.
  void hold(const std::string& hand, HandMode mode = HandMode::OutCard, std::optional<Suit> missing = {}) {
    // A hand of 3n+2 tiles is one to discard from, and its last tile counts as the one just drawn:
    // "c1357 c2" puts c2 apart at the right. With 3n+1 tiles nothing can go.
    clear();
    TableTiles table{.dingQueType = missing};
    // Thirteen zeros: 0 is a tile whose face is not known.
    for (TableTiles::Seat& seat : table.seats) seat.hand = CardList(13);
    table.seats[kSeatMine].hand = cards(hand);
    tiles->showTiles(table);
    tiles->setHandMode(mode);
  }
  // Draws before it discards, so the seat's hand keeps its size.
  void discard(LocalSeat seat, const std::string& tile) {
    tiles->playerCatchCard(seat, card(tile));
    tiles->playOutCard(seat, card(tile));
  }

  // Advances time without drawing.
  static void pass(double ms, double step = 10) {
    // Runs at least one step if `ms` is positive, even when the step is longer: pass(1, 300) is a
    // single frame of 300 ms. Deleting comes after the last step, so objects queued for deletion
    // are gone when the caller looks.
    for (double passed = 0; passed < ms; passed += step) FrameClock::getInstance().advance(step);
    DeletionQueue::deleteAll();
  }
  void finger(FingerAction action, double x, double y) { play.finger(action, x, y); }
  // The default height of 720 lies inside the row of the player's tiles, which reaches from 662 to
  // 790.
  void tap(double x, double y = 720) { finger(kFingerDown, x, y), finger(kFingerUp, x, y); }
  // The middle of a tile in a hand without melds: the row starts at 65, its tiles are 80 apart and
  // 79 wide, so tile 1 has its middle near 185. A drawn tile stands further right, and tests reach
  // it at 1170.
  static double column(int index) { return 105 + 80 * index; }

  // Finds a seat's visible tiles, of one kind or of all, among the children of the table's child
  // with the seat's index.
  static std::vector<Mahjong*> drawn(const MahjongManager& table, LocalSeat seat,
                                     const std::string& kind = "") {
    std::vector<Mahjong*> found;
    for (DrawingBase* child : table.getChildren()[seat]->getChildren())
      if (auto* tile = dynamic_cast<Mahjong*>(child))
        if (tile->getVisible() && (kind.empty() || tile->getName() == kind)) found.push_back(tile);
    // Sorts by the place a tile is bound for, not by where it is now, so the order is already
    // final during a movement. Tiles with equal x keep their order as children.
    std::ranges::stable_sort(found, {}, [](Mahjong* tile) { return tile->place().x; });
    return found;
  }
  // The player's hand as text: ^ marks a raised tile, brackets a shaded one.
  std::string row() const {
    std::string text;
    for (const Mahjong* tile : drawn(*tiles, kSeatMine, "hand")) {
      // A resting tile has its place at 662 and a raised one at 597. This too reads the target, so
      // no time need pass before a check.
      const std::string word = (tile->place().y < 662 ? "^" : "") + ::textOf(tile->value);
      text += (text.empty() ? "" : " ") + (tile->getColor()[0] < 255 ? "(" + word + ")" : word);
    }
    return text;
  }
  // Every tile with its picture, tint and place on the screen.
  static std::multiset<std::string> picture(const MahjongManager& table) {
    // A multiset, because two tables may hold the same tiles in a different order of children,
    // while equal tiles must still be counted.
    std::multiset<std::string> all;
    for (const LocalSeat seat : kLocalSeats)
      for (const Mahjong* tile : drawn(table, seat)) {
        const auto& body = std::get<AtlasEntry>(tile->res().source());
        // Two opposite corners cover position and size, including scaling by a parent. Unlike
        // row(), this takes the position of the moment, so movements must be over before two
        // pictures are compared.
        const Point corner = tile->getAbsolutePos(),
                    end = tile->convertPointToSurface(tile->getSize().x, tile->getSize().y);
        std::string text = tile->getName();
        for (const double number : {double(tile->value), body.x, body.y, corner.x, corner.y, end.x, end.y,
                                    tile->getColor()[1], double(tile->getLevel())})
          text += " " + std::to_string(std::lround(number));
        all.insert(text);
      }
    return all;
  }
  TableTiles::Seat seat(LocalSeat seat) const { return tiles->shownTiles().seats[seat]; }

  // Declared before the table, so the engine exists when the constructor makes the first table and
  // is destroyed after the last one.
  TestEngine play;
  Own<MahjongManager> tiles;
  CardList went;
};
using Discards = std::vector<TableTiles::Discard>;
using Melds = std::vector<TableTiles::Meld>;
}  // namespace

TEST(Frame, everythingHasItsPlace) {
  // Each row of numbers belongs to one seat and follows the order of the calls below. For the
  // player, tile 13 stands at 65 + 12 * 80 = 1025 and a drawn tile at 1135, 30 further than the
  // next column. His discard 12 ends a row at 855.5, and discard 13 starts the next one at 382.5,
  // 43 higher.
  const MahjongFrame frame({1280, 800});
  const char* places[] = {
      "65 662|1025 662|1135 662|302 662|293 662|1135 662|855.5 579|382.5 536|605 466|40 527|131 571|",
      "1090 505|1090 205|1090 127|1090 421|1068 446|1068 141|997 174.5|944 482.5|927 288|1160 312.5|1160 "
      "258.5|",
      "1013.2 30|389.2 30|322.2 30|860.2 30|861.2 30|322.2 30|435.7 118|908.7 161|605 118|182.2 18|272.2 62|",
      "160 111|160 411|160 489|160 175|160 195|160 500|223 466.5|276 158.5|276 288|40 321.5|40 267.5|"};
  for (const LocalSeat seat : kLocalSeats) {
    std::string text;
    for (const Point place :
         {frame.getInhandFrame(seat, 1, 0), frame.getInhandFrame(seat, 13, 0),
          frame.getCatchFrame(seat, 13, 0), frame.getInhandFrame(seat, 1, 1), frame.getBlockFrame(seat, 2),
          frame.getHuCardFrame(seat), frame.getDiscardFrame(seat, 12), frame.getDiscardFrame(seat, 13),
          frame.getBigDiscardPos(seat), frame.getAvatarPos(seat), frame.getSelectPos(seat)})
      text += textOf(place) + "|";
    EXPECT_EQ(text, places[seat]);
  }
  // A wider screen shares its extra width between both sides: 1422.22 is 142.22 more than 1280,
  // and half of that moves the drawn tile from 1135 to 1206.11.
  EXPECT_EQ(textOf(MahjongFrame({1280 * 10 / 9., 800}).getCatchFrame(kSeatMine, 13, 0)), "1206.11 662");
  EXPECT_EQ(textOf(MahjongFrame({1280, 960}).getPos(kSeatMine)), "65 820");
  EXPECT_EQ(textOf(frame.getChatBtnPos()), "180 550");
}

TEST(SwapChooser, leftGoesRoundTheSuitsAndRightAlongTheLastOne) {
  // In the first case, right goes from c123 to c234 and back to c123, as four tiles give two runs
  // of three. Left then goes on to d123, b123 and again c123, which starts anew. When suits have
  // fewer than three tiles, they are joined: d1 with c12, then c12 with b1. There, right moves
  // along the last suit named, so c12 b1 becomes c12 b2.
  const struct {
    const char *hand, *keys, *proposals;
  } cases[] = {
      {"c1234 d1234 b12345", "rrrlll", "c123 c234 c123 c234 d123 b123 c123"},
      {"c12 d1 b1234567899", "rlrll", "d1c12 d1c12 c12b1 c12b2 b123 d1c12"},
      {"c12 d12 b123456789", "rrl", "c12d1 c12d2 c12d1 d12b1"},
      {"d123 b1234567899", "ll", "d123 b123 d123"},
      {"c1 d1 b12345678999", "lrl", "c1d1b1 c1d1b1 c1d1b2 c1d1b1"},
      {"c12", "lr", "c12 c12 c12"},
      {"", "lr", ""},
  };
  for (const auto& one : cases) {
    const CardList hand = cards(one.hand);
    SwapChooser chooser(hand);
    CardList proposed;
    // The space in front matches no key, so its round records the proposal made before any key is
    // pressed.
    for (const char key : " " + std::string(one.keys)) {
      if (key == 'l') chooser.nextProposal();
      if (key == 'r') chooser.shiftTiles();
      // A proposal consists of places in the hand, not tiles, so equal tiles stay distinct. A hand
      // of two proposes both and an empty one nothing.
      for (const size_t place : chooser.proposal()) proposed.push_back(hand[place]);
    }
    EXPECT_EQ(textOf(proposed), textOf(cards(one.proposals))) << one.hand;
  }
}

// The left seat stays free, so its skin must be off even when the player's own setting covers the
// whole table. That setting is -1 here, which shows that it need not be 1 to count.
TEST_F(Tiles, aVipSeesHisTilesAtEveryTakenSeatAndOthersAtHis) {
  PlayerManager players;
  for (const LocalSeat seat : {kSeatRight, kSeatTop}) {
    Player other;
    other.mid = 100 + seat, other.localSeatId = seat, other.hhmjz = seat == kSeatTop;
    players.addPlayer(other);
  }
  EXPECT_EQ(currentTileSkins(), (TileSkins{false, false, true, false}));
  myself().hhmjz = -1;
  EXPECT_EQ(currentTileSkins(), (TileSkins{true, true, true, false}));
}

TEST_F(Tiles, theDealShowsFourAtATimeAndAnEventFinishesIt) {
  // Deliberately unsorted: during the deal the tiles appear in this order, and they are sorted
  // only when all thirteen are there.
  const CardList dealt = cards("b3 c5 d7 c1 b9 d2 c58 b4 d2 c3 b5 c9");
  tiles->setPlayersMahjong(dealt);
  pass(100);
  EXPECT_EQ(row(), "(b3) (c5) (d7) (c1)");
  tiles->setHandMode(HandMode::Locked);
  // Setting the mode and showing the same tiles again must not cut the deal short. The counts
  // below still grow from 4 to 8, 12 and 13.
  tiles->showTiles(tiles->shownTiles());
  for (const size_t count : {8, 12, 13}) {
    pass(500);
    for (const LocalSeat seat : kLocalSeats) EXPECT_EQ(drawn(*tiles, seat).size(), count);
  }
  EXPECT_EQ(seat(kSeatMine).hand, cards("c135589 d227 b3459"));

  tiles->setPlayersMahjong(dealt);
  // A draw is an event that ends the deal at once: the hand is sorted and the new tile stands
  // apart. The long wait afterwards shows that the deal does not resume.
  tiles->playerCatchCard(kSeatMine, card("c2"));
  tiles->setHandMode(HandMode::OutCard);
  pass(2000);
  EXPECT_EQ(row(), "c1 c3 c5 c5 c8 c9 d2 d2 d7 b3 b4 b5 b9 ^c2");
}

TEST_F(Tiles, theModeSaysWhatIsLightAndWhatStandsUp) {
  // Dots are the missing suit in all cases, so they are sorted to the right end of the row. While
  // the hand has a dot, OutCard lets only dots go and raises d7 instead of the drawn c1. Without
  // dots every tile may go, and the drawn one rises. Four tiles are no hand to discard from, so
  // everything is shaded. OutDrawnCard and OutAnyCard set the missing suit's rule aside.
  const struct {
    HandMode mode;
    const char *hand, *row;
  } cases[] = {
      {HandMode::OutCard, "d72 b1 c3 c1", "(c3) (b1) d2 ^d7 (c1)"},
      {HandMode::OutCard, "b12 c33 c1", "c3 c3 b1 b2 ^c1"},
      {HandMode::OutCard, "b12 c33", "(c3) (c3) (b1) (b2)"},
      {HandMode::OutDrawnCard, "d2 b135 b3", "(b1) (b3) (b5) (d2) ^b3"},
      {HandMode::OutAnyCard, "d72 b1 c3 c1", "c3 b1 d2 d7 ^c1"},
      {HandMode::Wait, "c12", "(c1) (c2)"},
      {HandMode::Locked, "c12", "(c1) (c2)"},
  };
  for (const auto& one : cases) {
    hold(one.hand, one.mode, rules::kDots);
    EXPECT_EQ(row(), one.row);
    const CardValue raised = tiles->raisedCard();
    EXPECT_EQ(tiles->toOutCard(), raised != 0);
    // The first call sent the tile away, so a second press of OK finds none raised and must not
    // send another.
    EXPECT_FALSE(tiles->toOutCard());
    EXPECT_EQ(went, raised ? CardList{raised} : CardList{});
  }
}

TEST_F(Tiles, aFingerIsTheHandsOnATileThatMayRiseAndWhileItCarriesOne) {
  hold("d72 b1 c3 c1", HandMode::OutCard, rules::kDots);
  // Column 0 holds c3, which may not go while there are dots, so the touch is not the hand's until
  // setMineInHandCardsCanOut() frees all tiles.
  EXPECT_FALSE(tiles->isMahjongTouch(column(0), 720));
  tiles->setMineInHandCardsCanOut();
  EXPECT_TRUE(tiles->isMahjongTouch(column(0), 720));
  EXPECT_FALSE(tiles->isMahjongTouch(column(0), 300));
  finger(kFingerDown, column(0), 720), finger(kFingerMove, column(0), 300);
  // The same point was not the hand's a moment ago. It is now, because the finger took a tile from
  // the row and still carries it.
  EXPECT_TRUE(tiles->isMahjongTouch(column(0), 300));
}

TEST_F(Tiles, tilesMadeForShowBelongToNoHand) {
  hold("c12", HandMode::Wait);
  const auto before = picture(*tiles);
  tiles->test();
  EXPECT_EQ(picture(*tiles), before);
  EXPECT_EQ(seat(kSeatMine).hand, cards("c12"));

  // An operation of zero yields a view without tiles, not a null pointer.
  EXPECT_TRUE(operatPengGangMahjongView(card("d5"), {}, false)->getChildren().empty());
  const auto view = operatPengGangMahjongView(card("d5"), PUNG, false);
  auto& tile = dynamic_cast<Mahjong&>(*view->getChildren().at(0));
  tile.setCustomColor(255, 0, 0);
  EXPECT_EQ(tile.getColor()[1], 0);
  // A custom colour lasts until the next refresh, which works the tint out afresh.
  tile.refresh();
  EXPECT_EQ(tile.getColor()[1], 255);
}

TEST_F(Tiles, theArrowsPassEqualTilesAndGoRound) {
  // The cursor starts on the drawn tile. From the drawn c5 in "c11255", right goes round to the
  // first c1 and then past the second to c2; left skips the other c5, then stops at c2 and at the
  // nearer c1. Shaded tiles are passed over too, and where only one value may go, the cursor
  // stays.
  const struct {
    const char *hand, *keys, *row;
  } cases[] = {
      {"c11255", "r", "^c1 c1 c2 c5 c5"},         {"c11255", "rr", "c1 c1 ^c2 c5 c5"},
      {"c11255", "ll", "c1 ^c1 c2 c5 c5"},        {"c11", "l", "c1 ^c1"},
      {"c123 d45", "r", "(c1) (c2) (c3) ^d4 d5"}, {"c1234 d5", "l", "(c1) (c2) (c3) (c4) ^d5"},
  };
  for (const auto& one : cases) {
    hold(one.hand, HandMode::OutCard, rules::kDots);
    for (const char key : std::string(one.keys)) {
      if (key == 'l') {
        tiles->moveLeft();
      } else {
        tiles->moveRight();
      }
      // The table makes these two calls after every key. They must change nothing.
      tiles->showTiles(tiles->shownTiles());
      tiles->setHandMode(HandMode::OutCard);
    }
    EXPECT_EQ(row(), one.row) << one.keys;
  }
}

TEST_F(Tiles, aRaisedTileIsLargerAndTheTreeTellsIt) {
  hold("c12345");
  // From the drawn c5 by way of c4 to c3.
  tiles->moveLeft(), tiles->moveLeft();
  std::map<int, std::string> places;
  const nlohmann::json mine = tiles->need("mine")->describe();
  for (const auto& tile : mine["children"])
    if (tile["name"] == "hand")
      places[tile["value"]] = textOf(Point{tile["x"], tile["y"]}) + " " +
                              textOf(Point{tile["w"], tile["h"]}) + (tile.contains("raised") ? " up" : "");
  // The neighbours make room for the raised tile, which is 10 wider: those on its left move 6 to
  // the left, from 145 to 139, and those on its right 6 to the right, from 1135 to 1141. The
  // raised tile itself starts 5 earlier, at 220 instead of 225.
  EXPECT_EQ(places[2], "139 662 79 128");
  EXPECT_EQ(places[3], "220 597 89 136 up");
  EXPECT_EQ(places[5], "1141 662 79 128");
  EXPECT_EQ(mine["hand"], cards("c12345"));
}

TEST_F(Tiles, theTileThatStandsUpIsTheOneThatGoes) {
  const double second = column(1), third = column(2);
  const auto down = [&](double x, double y = 720) { finger(kFingerDown, x, y); };
  const auto move = [&](double x, double y = 720) { finger(kFingerMove, x, y); };
  // Lifts at a point far from the hand, which must not matter: the last move decides where the
  // finger was.
  const auto up = [&] { finger(kFingerUp, 0, 0); };
  // Every case starts with c5, the drawn tile, standing up in the player's turn. A tile goes by a
  // tap if it already stood up, or by a swipe out of the row. The low taps at 780 lie beneath the
  // raised tile, which ends at 733, yet still count for it. Trembling by a few pixels is no swipe,
  // even across the top edge of the row at 662.
  const struct {
    const char* what;
    std::function<void()> does;
    const char *went, *raised;
  } cases[] = {
      {"a tap", [&] { tap(second); }, "", "c2"},
      {"two taps, low on the tile", [&] { tap(second, 780), tap(second, 780); }, "c2", "none"},
      {"a tap on the cursor's tile", [&] { tap(1170); }, "c5", "none"},
      {"a tap and OK", [&] { tap(second), tiles->toOutCard(); }, "c2", "none"},
      {"a slide", [&] { down(second), move(third), up(); }, "", "c3"},
      {"a tap that slides off", [&] { down(1170), move(900), move(1170), up(); }, "", "c5"},
      {"a quick swipe", [&] { down(second), move(second, 400), up(); }, "c2", "none"},
      {"carried back", [&] { down(second), move(second, 640), move(600, 300), move(second), up(); }, "",
       "c2"},
      {"carried to another", [&] { down(second), move(second, 640), move(third), up(); }, "", "c3"},
      {"cancelled", [&] { down(second), move(600, 300), finger(kFingerCancel, 0, 0); }, "", "c2"},
      {"a key under the finger", [&] { down(1170), tiles->moveLeft(), up(); }, "", "c4"},
      {"not his turn", [&] { tiles->setHandMode(HandMode::Wait), tap(second), tap(second); }, "", "c2"},
      {"a turn that begins under the finger",
       [&] {
         // The finger went down before the turn, so lifting it outside the row must not discard,
         // although discarding is allowed by then.
         tiles->setHandMode(HandMode::Wait), tap(1170), down(1170), tiles->setHandMode(HandMode::OutCard),
             move(1170, 620), up();
       },
       "", "c5"},
      {"a tap as the turn begins",
       [&] {
         // The second tap was most likely meant for the time before the turn, so it leaves c5
         // standing.
         tiles->setHandMode(HandMode::Wait), tap(1170), tiles->setHandMode(HandMode::OutCard), tap(1170);
       },
       "", "c5"},
      {"taps that go on from before the turn",
       [&] {
         tiles->setHandMode(HandMode::Wait), tap(1170), tiles->setHandMode(HandMode::OutCard);
         // Waiting longer than the notice time is not enough here, because this tap continues a
         // series that began before the turn.
         pass(Reaction::kNoticeTime + 50), tap(1170);
       },
       "", "c5"},
      {"a double click that begins a moment after the turn",
       [&] {
         tiles->setHandMode(HandMode::Wait), tiles->setHandMode(HandMode::OutCard);
         // The first tap comes too early, 240 ms into the turn. The second, 450 ms later, belongs
         // to the same double click and must not discard either.
         pass(240), tap(1170), pass(450), tap(1170);
       },
       "", "c5"},
      {"a click that trembles", [&] { down(1170, 600), move(1173, 596), up(); }, "c5", "none"},
      {"one at the top of a low tile", [&] { down(second, 664), move(second, 659), up(); }, "", "c2"},
      {"locked", [&] { tiles->setHandMode(HandMode::Locked), tap(second); }, "", "none"},
  };
  for (const auto& one : cases) {
    hold("c12345");
    // Lets the turn become old enough for a tap to discard. Without this the cases that expect a
    // tile to go would fail.
    pass(Reaction::kNoticeTime);
    one.does();
    EXPECT_EQ(textOf(went), one.went) << one.what;
    EXPECT_EQ(textOf(tiles->raisedCard()), one.raised) << one.what;
    // No tile may be left hanging where the finger carried it: 597 is the height of a raised tile.
    for (const Mahjong* tile : drawn(*tiles, kSeatMine, "hand")) EXPECT_GE(tile->place().y, 597) << one.what;
  }
}

TEST_F(Tiles, theTableMayBeClosedByTheDiscardAndGetsTheFingersThatMissTheHand) {
  // Added before hold() makes the table, so the table lies above it and gets each touch first.
  const Own<Node> felt = make<Node>();
  felt->setFillParent(true, true);
  felt->addToRoot();
  int touches = 0;
  felt->setOnAction(nullptr, [&] { ++touches; });
  hold("c12345");
  // Destroys the table from inside its own callback, so the table must not use its members once it
  // has reported the discard.
  tiles->setOnOutCard(nullptr, [&](CardValue) { tiles.reset(); });
  pass(Reaction::kNoticeTime);
  // One tap above the hand and one in the gap between the row and the drawn tile. Each gives the
  // felt a press and a release, four touches in all.
  tap(640, 300), tap(900);
  EXPECT_EQ(touches, 4);
  tap(1170);
  EXPECT_EQ(touches, 4);
  EXPECT_FALSE(tiles);
  // Movements begun by the discard would run now, without their table.
  pass(1000);
}

TEST_F(Tiles, aFingerShowsWhereItsTileLiesButNotInAnothersConcealedKong) {
  hold("c2357", HandMode::Wait);
  // No claimer names a seat to take this tile from, so it stays among the discards, marked as won
  // on by the next call.
  discard(kSeatRight, "c2");
  tiles->playersHu({{kSeatTop}, card("c2"), QIANG, kSeatRight, true});
  tiles->playerBlockWithSeatAndValue(kSeatTop, card("c2"), PUNG);
  tiles->playerBlockWithSeatAndValue(kSeatLeft, card("c2"), AN_KONG);
  const auto tinted = [&](double red) {
    std::string counts;
    for (const LocalSeat seat : kLocalSeats)
      counts += std::to_string(
          std::ranges::count(drawn(*tiles, seat), red, [](Mahjong* tile) { return tile->getColor()[0]; }));
    return counts;
  };
  tap(column(0));
  // One digit for each seat: the discard on the right and three tiles of the pung at the top are
  // tinted, but none of the concealed kong, which would give its value away.
  EXPECT_EQ(tinted(115), "0130");
  tap(column(1));
  EXPECT_EQ(tinted(115), "0000");
  // When c3 is touched instead, the discard returns to the tint of a tile won on, not to white.
  EXPECT_EQ(tinted(236), "0100");
}

TEST_F(Tiles, neverFourStandUpForTheSwap) {
  hold("c1134 d567 b123456", HandMode::Wait);
  // Raises b3 before the swap begins. It must come down again and not stand as a fourth tile.
  tap(column(9));
  const auto chosen = [&] {
    // Ties the picture to the answer: as many tiles stand up as the list names.
    EXPECT_EQ(std::ranges::count(row(), '^'), tiles->getFrameUpNomalMahjongValueList().size());
    return textOf(tiles->getFrameUpNomalMahjongValueList());
  };
  tiles->startSwapCard(cards("c1134"));
  // Four tiles are offered, but only three are taken.
  EXPECT_EQ(chosen(), "c1 c1 c3");
  tiles->showLeftChangeThreeCardsFromInHands();
  tiles->showRightChangeThreeCardsFromInHands();
  tiles->setHandMode(HandMode::Swap);
  EXPECT_EQ(chosen(), "c1 c3 c4");
  // A finger's first choice replaces the three that the keys proposed.
  tap(column(4));
  EXPECT_EQ(chosen(), "d5");
  // Taps b1, b2, b3 and b1 again. With d5, the first two make three, b3 is refused as a fourth,
  // and the last tap puts b1 down, leaving d5 and b2.
  for (const int index : {7, 8, 9, 7}) tap(column(index));
  EXPECT_EQ(chosen(), "d5 b2");
  // Once the choice is sent, neither a tap nor a key may change it.
  tiles->setHandMode(HandMode::SwapSent);
  tap(column(0)), tiles->showLeftChangeThreeCardsFromInHands();
  EXPECT_EQ(chosen(), "d5 b2");

  tiles->recreateMyHandCard(cards("b9 c1 d1 c1"), cards("c1"));
  EXPECT_EQ(row(), "(c1) (c1) (d1) (b9)");
  // The received c1 starts at the height of a raised tile and sinks into the row, though row()
  // already names it at rest.
  EXPECT_EQ(drawn(*tiles, kSeatMine)[0]->getAbsolutePos().y, 597);
  EXPECT_EQ(went, CardList{});
}

TEST_F(Tiles, aDiscardStandsLargeUntilTheNextDrawAndTheDrawnTileIsSortedIn) {
  hold("c1357 c2");
  tiles->moveLeft();
  tiles->toOutCard();
  // Taken by place: the drawn c2 is already bound for the second column while it still stands at
  // 1141.
  const Mahjong *gone = drawn(*tiles, kSeatMine, "discard")[0],
                *sortedIn = drawn(*tiles, kSeatMine, "hand")[1];
  const auto seen = [&] { return textOf(gone->getAbsolutePos()) + "|" + textOf(sortedIn->getAbsolutePos()); };
  EXPECT_EQ(seen(), "300 597|1141 662");
  pass(410);
  // The sorted tile has reached its column but is still above the row. Only its first digits are
  // compared, as it may have begun to sink.
  EXPECT_TRUE(seen().starts_with("605 466|145 59")) << seen();
  tiles->playerCatchCard(kSeatRight, 0);
  pass(450);
  // The next draw does not remove the large discard at once. It stands a while longer, then moves
  // to its place among the discards.
  EXPECT_EQ(seen(), "605 466|145 662");
  pass(300);
  EXPECT_EQ(seen(), "382.5 579|145 662");

  // The server may decide on another tile than the one already shown as discarded: c7 returns to
  // the hand and c1 goes instead.
  tiles->backendBeforeOutCard(card("c7"), card("c1"));
  EXPECT_EQ(row(), "(c2) (c3) (c5) (c7)");
  EXPECT_EQ(seat(kSeatMine).discards, Discards{{card("c1")}});

  hold("c1357 c2");
  tiles->toOutCard();
  tiles->playersHu({{kSeatTop}, card("c2"), QIANG, kSeatMine, true});
  pass(450);
  EXPECT_EQ(textOf(drawn(*tiles, kSeatMine, "discard")[0]->getAbsolutePos()), "382.5 579")
      << "sooner when won on";
}

TEST_F(Tiles, meldsTakeTheirTilesAndKeepTheirPlaces) {
  const CardValue c1 = card("c1"), c2 = card("c2"), d3 = card("d3");
  for (const LocalSeat who : kLocalSeats) {
    // Thirteen tiles that leave b2345 after a pung, two kongs, one discard and two draws. For the
    // other seats the same steps must work on a hand of unknown tiles.
    hold("c111222 d3333 b123", HandMode::Wait);
    const auto from = LocalSeat((who + 1) % 4);
    discard(from, "c1");
    tiles->playerBlockWithSeatAndValue(who, c1, PUNG, from);
    tiles->playOutCard(who, card("b1"));
    discard(from, "c2");
    tiles->playerBlockWithSeatAndValue(who, c2, PUNG_KONG, from);
    tiles->playerCatchCard(who, card("b4"));
    tiles->playerBlockWithSeatAndValue(who, d3, AN_KONG, from);
    tiles->playerCatchCard(who, card("b5"));
    // The second message repeats the first and must change nothing. The kong replaces its pung in
    // the first place instead of being added at the end.
    for (int time = 0; time < 2; ++time) tiles->playerBlockWithSeatAndValue(who, c1, BU_KONG);
    EXPECT_EQ(seat(who).melds, (Melds{{c1, BU_KONG}, {c2, PUNG_KONG}, {d3, AN_KONG}}));
    EXPECT_EQ(seat(who).hand, who == kSeatMine ? cards("b2345") : CardList(4));
    tiles->playerQiangGangHu(c1);
    pass(600);
    // Both claimed tiles have left the discards, so thirteen tiles of the hand are all that this
    // seat still shows.
    EXPECT_EQ(drawn(*tiles, from).size(), 13u);

    const auto faces = [&] {
      return std::ranges::count_if(drawn(*tiles, who, "meld"),
                                   [](Mahjong* tile) { return tile->getChildren()[0]->getVisible(); });
    };
    // The robbed kong is a pung again and shows 3 faces, the kong from a discard 4. The concealed
    // one shows 1 to its owner and none for another seat until the hand is over.
    EXPECT_EQ(faces(), who == kSeatMine ? 8 : 7);
    tiles->setInHandCardsWhenGameOver(who, cards("b2345"));
    EXPECT_EQ(faces(), 8);
  }
}

TEST_F(Tiles, theTileThatAddsAFanIsMarkedWhereItIsAskedFor) {
  GameConstant constants;
  // The height of each mark on its tile, from left to right.
  const auto marks = [&](LocalSeat seat) {
    std::vector<double> heights;
    for (Mahjong* tile : drawn(*tiles, seat))
      if (const DrawingBase* mark = tile->find("addFan"); mark && mark->getVisible())
        heights.push_back(mark->getPos().y);
    return heights;
  };
  using Heights = std::vector<double>;
  hold("c123 d123456 b55555", HandMode::Wait);
  // Of five b5, two join the pung and one is discarded, so two remain in the hand, one of them as
  // the raised drawn tile.
  tiles->playerBlockWithSeatAndValue(kSeatMine, card("b5"), PUNG);
  tiles->playerBlockWithSeatAndValue(kSeatTop, card("b5"), PUNG);
  tiles->playOutCard(kSeatMine, card("b5"));
  tiles->setHandMode(HandMode::OutCard);
  tiles->setAllAddFan();
  EXPECT_EQ(marks(kSeatMine), Heights{}) << "no tile is named";

  constants.addFanPai = "0x25";
  tiles->setOneCardForAddFan(card("b4"));
  EXPECT_EQ(marks(kSeatMine), Heights{});
  tiles->setOneCardForAddFan(card("b5"));
  // The pung's three marks come first at 0, then 50 for the resting tile and 65 for the raised
  // one. The discarded b5 has no mark, and neither does the pung at the top, which the player does
  // not own.
  EXPECT_EQ(marks(kSeatMine), (Heights{0, 0, 0, 50, 65}));
  EXPECT_EQ(marks(kSeatTop), Heights{});
  tiles->removeAddFanForSeat(kSeatMine);
  // The marks in the hand go, those on the pung stay.
  EXPECT_EQ(marks(kSeatMine), Heights(3, 0));
  tiles->setAllHuAddFan();
  EXPECT_EQ(marks(kSeatMine), Heights(5, 0));
  tiles->setChiPengGangAndHuAddFan(kSeatTop);
  tiles->removeAllAddFan();
  MahjongManager::setOneCardForAddFan(*drawn(*tiles, kSeatMine, "hand").back());
  EXPECT_EQ(std::pair(marks(kSeatMine), marks(kSeatTop)), std::pair(Heights{65}, Heights(3, 0)));
}

TEST_F(Tiles, aWonTileIsShownOnce) {
  const CardValue b5 = card("b5");
  // In blood flow the hand goes on after a win, so the won tile stays where it was discarded,
  // marked as won on. Otherwise it leaves that seat and stands with each winner as `huCard`.
  for (const bool isXueLiu : {false, true})
    for (const std::string how : {"drawn", "discarded", "robbed", "robbed early"}) {
      SCOPED_TRACE(how + (isXueLiu ? " in blood flow" : ""));
      hold("c11 b46", HandMode::Wait);
      MahjongManager::Win win{{kSeatMine, kSeatTop}, b5, QIANG_GANG_HU, kSeatLeft, isXueLiu};
      if (how == "drawn") win = {{kSeatMine}, b5, ZI_MO, kSeatMine, isXueLiu};
      if (how == "discarded") win.opreatType = QIANG;
      // A pung and a discard prepare the seat for a kong. "Robbed early" then leaves the kong out,
      // so the win arrives first and must still take the drawn tile and leave the pung.
      if (how.starts_with("robbed")) {
        tiles->playerBlockWithSeatAndValue(kSeatLeft, b5, PUNG);
        tiles->playOutCard(kSeatLeft, card("d1"));
      }
      tiles->playerCatchCard(win.from, b5);
      if (how == "discarded") tiles->playOutCard(kSeatLeft, b5);
      if (how == "robbed") tiles->playerBlockWithSeatAndValue(kSeatLeft, b5, BU_KONG);
      tiles->playersHu(win);

      const TableTiles::Seat from = seat(win.from);
      // The won tile has left the hand in every case: a hand at rest has 3n+1 tiles.
      EXPECT_EQ(from.hand.size() % 3, 1u);
      EXPECT_EQ(from.melds, (how.starts_with("robbed") ? Melds{{b5, PUNG}} : Melds{}));
      EXPECT_EQ(std::ranges::count(from.discards, b5, &TableTiles::Discard::card), isXueLiu);
      EXPECT_EQ(std::ranges::count(from.discards, true, &TableTiles::Discard::wonOn), isXueLiu);
      for (const LocalSeat winner : win.winners) EXPECT_EQ(seat(winner).huCard, isXueLiu ? 0 : b5);
      EXPECT_EQ(row(), isXueLiu ? "(c1) (c1) (b4) (b6)" : "c1 c1 b4 b6");

      // The record may name more or fewer tiles than the seat has shown.
      tiles->setInHandCardsWhenGameOver(kSeatMine, cards("c11 b456 d789"));
      // The record names b5 as well. Where it already stands as the won tile, it must not appear a
      // second time in the row.
      EXPECT_EQ(row(), isXueLiu ? "c1 c1 d7 d8 d9 b4 b5 b6" : "c1 c1 d7 d8 d9 b4 b6");
    }
}

namespace {
struct RandomTiles : Tiles {
  int below(int bound) { return int(random() % bound); }
  CardValue anyTile() { return rules::cardOf(rules::Suit(below(3)), 1 + below(9)); }
  CardList anyTiles(int count) {
    CardList list(count);
    std::ranges::generate(list, [&] { return anyTile(); });
    return list;
  }
  void keyOrFinger() {
    const int what = below(20);
    // Three of four points lie near the player's row, from 590 to 799, since touches elsewhere
    // seldom do anything to a tile.
    const double x = below(1280), y = below(4) ? 590 + below(210) : below(800);
    if (what < 3)
      tiles->moveLeft(), tiles->showLeftChangeThreeCardsFromInHands();
    else if (what < 6)
      tiles->moveRight(), tiles->showRightChangeThreeCardsFromInHands();
    else if (what < 7)
      tiles->toOutCard();
    else if (what < 10)
      tap(x, y);
    else
      finger(what < 13 ? kFingerDown : what < 17 ? kFingerMove : what < 19 ? kFingerUp : kFingerCancel, x, y);
    // One frame of 1 to 300 ms in a quarter of the calls. In between, several inputs arrive at the
    // same moment, in the middle of movements.
    if (!below(4)) pass(1, 1 + below(300));
  }
  // Checks that the table, once nothing moves, looks like a new table that shows these tiles.
  void expectPictureOf(const TableTiles& facts) {
    tiles->setHandMode(HandMode::Locked);
    tiles->playerCatchCard(kSeatRight, 0);  // a draw, so that no discard is shown large
    TableTiles then = facts;
    then.seats[kSeatRight].hand.push_back(0);
    pass(2000, 500);
    // This table gets all its tiles in one call and has no past, so a difference is something that
    // earlier moves or fingers left behind.
    const Own<MahjongManager> fresh = make<MahjongManager>();
    fresh->showTiles(then);
    EXPECT_EQ(picture(*tiles), picture(*fresh));
  }
  // A fixed seed makes a failing run repeatable.
  Random random{7};
};
}  // namespace

// In half of the hands, the other players' moves arrive without a pause, as after the game has stalled.
TEST_F(RandomTiles, keysAndFingersLeaveTheTilesAsTheHandHasThem) {
  for (int done = 0, hands = 0; done < howMany(10000, 100000) && !HasFailure(); ++hands) {
    // The record that the table is judged by. It is changed by the rules of the hand alone, never
    // read back from the table.
    TableTiles facts;
    for (TableTiles::Seat& seat : facts.seats) seat.hand = CardList(13);
    CardList& mine = facts.seats[kSeatMine].hand;
    const auto removeFromHand = [&](LocalSeat who, CardValue tile) {
      CardList& hand = facts.seats[who].hand;
      // Other seats hold only zeros, so any of their tiles will do.
      const auto found = who == kSeatMine ? std::ranges::find(hand, tile) : hand.begin();
      ASSERT_NE(found, hand.end());
      hand.erase(found);
    };
    const auto fidget = [&](int most) {
      for (int i = hands % 2 ? below(most) : 0; i > 0 && went.empty(); --i, ++done) keyOrFinger();
    };
    const auto playOut = [&](LocalSeat who) {
      if (who == kSeatMine) tiles->setHandMode(HandMode::OutCard);
      CardValue raised = 0;
      for (int i = below(30); who == kSeatMine && i > 0 && went.empty(); --i, ++done) {
        // Read before each input, because afterwards the tile may have gone and nothing stands up.
        // A tile may only go if it stood up already, so this is what `went` must hold.
        raised = tiles->raisedCard();
        EXPECT_EQ(std::ranges::count(drawn(*tiles, kSeatMine), true, &Mahjong::raised), 1);
        keyOrFinger();
      }
      const CardValue tile = !went.empty()      ? raised
                             : who == kSeatMine ? mine[below(int(mine.size()))]
                                                : anyTile();
      // If no input sent a tile out, the test plays one, as when a move is made for the player.
      // Otherwise the table has already laid the tile down, and playing it again would discard
      // twice.
      if (went.empty())
        tiles->playOutCard(who, tile);
      else
        EXPECT_EQ(std::exchange(went, {}), CardList{raised});
      removeFromHand(who, tile);
      facts.seats[who].discards.push_back({tile});
      return tile;
    };

    clear();
    tiles->setPlayersMahjong(mine = anyTiles(13));
    fidget(10);
    tiles->startSwapCard({mine[0], mine[1], mine[2]});
    fidget(30);
    EXPECT_LE(tiles->getFrameUpNomalMahjongValueList().size(), 3u);
    // The swap deals a wholly new hand, so whatever the player had chosen cannot matter later.
    mine = anyTiles(13);
    tiles->recreateMyHandCard(mine, {mine[0], mine[1], mine[2]});
    tiles->setDingQueType(facts.dingQueType = Suit(below(3)));

    auto who = LocalSeat(below(4));
    for (int wall = 1 + below(56); wall > 0; --wall, who = LocalSeat((who + 1) % 4)) {
      const CardValue drawnTile = who == kSeatMine ? anyTile() : 0;
      tiles->playerCatchCard(who, drawnTile);
      facts.seats[who].hand.push_back(drawnTile);
      const CardValue tile = playOut(who);
      fidget(4);
      const auto claimer = LocalSeat((who + 1 + below(3)) % 4);
      // The player must really hold two equal tiles. For the others, whose tiles are unknown, one
      // chance in eight is enough.
      const bool claims = claimer == kSeatMine ? std::ranges::count(mine, tile) >= 2 : !below(8);
      if (claims && facts.seats[claimer].melds.size() < 4) {
        tiles->playerBlockWithSeatAndValue(claimer, tile, PUNG, who);
        facts.seats[who].discards.pop_back();
        facts.seats[claimer].melds.push_back({tile, PUNG});
        removeFromHand(claimer, tile), removeFromHand(claimer, tile);
        // The claimer discards without drawing, and the turn goes on from him, since `who` changes
        // too.
        playOut(who = claimer);
      }
      // After the discard the hand has 3n+1 tiles again, so no later key or finger may send one
      // out.
      ASSERT_TRUE(went.empty());
      ASSERT_TRUE(lookAlike(tiles->shownTiles(), facts));
    }
    expectPictureOf(facts);
  }
}

TEST_F(RandomTiles, noOrderOfCallsDoesHarm) {
  const auto seat = [&] { return LocalSeat(below(4)); };
  // Mostly one of three values, so that claims, kongs and wins often find matching tiles. One in
  // eight lies between -300 and 299, far outside the real ones.
  const auto tile = [&] { return below(8) ? 1 + below(3) : below(600) - 300; };
  const auto list = [&] {
    CardList values(below(20));
    std::ranges::generate(values, tile);
    return values;
  };
  // Mostly a single bit from 8 to 2048, otherwise any mixture of bits, including none.
  const auto operation = [&] { return OperatType(below(8) ? 8 << below(9) : below(0x1000)); };
  // These replace or end much of the hand, so they share one place among the twelve calls. If they
  // came as often as the others, the table would seldom build up a state worth testing.
  const std::function<void()> rare[] = {
      [&] { tiles->setPlayersMahjong(list()); }, [&] { tiles->setInHandCardsWhenGameOver(seat(), list()); },
      [&] { tiles->playersHu({{seat(), seat()}, tile(), operation(), seat(), false}); },
      [&] {
        TableTiles table = tiles->shownTiles();
        // Up to 19 tiles, 6 melds and 49 discards, more than a seat has room for.
        table.seats[seat()] = {list(), Melds(below(7), {tile(), operation()}), Discards(below(50), {tile()})};
        tiles->showTiles(table);
        EXPECT_TRUE(lookAlike(tiles->shownTiles(), table));
      }};
  const std::function<void()> calls[] = {
      [&] { rare[below(std::size(rare))](); },
      [&] { tiles->playerCatchCard(seat(), tile()); },
      [&] { tiles->playOutCard(seat(), tile()); },
      [&] { tiles->backendBeforeOutCard(tile(), tile()); },
      [&] { tiles->playerBlockWithSeatAndValue(seat(), tile(), operation(), seat()); },
      [&] { tiles->playerQiangGangHu(tile()); },
      [&] { tiles->playersHu({{seat()}, tile(), operation(), seat(), true}); },
      [&] { tiles->setHandMode(HandMode(below(6))); },
      [&] { tiles->setDingQueType(Suit(below(4))); },
      [&] { tiles->setSkins({!below(2), !below(2), !below(2), !below(2)}); },
      [&] { tiles->startSwapCard(list()); },
      [&] { tiles->recreateMyHandCard(list(), list()); }};
  for (int step = 0; step < howMany(5000, 100000) && !HasFailure(); ++step) {
    if (below(2)) {
      calls[below(std::size(calls))]();
    } else {
      keyOrFinger();
    }
    if (step % 20) continue;
    const TableTiles shown = tiles->shownTiles();
    // Cleaning up what the table shows must change nothing: whatever came in, it keeps only tiles
    // and melds that can be shown.
    ASSERT_EQ(shown, sanitized(shown));
    // Catches tiles that pile up unseen: 14 in the hand, 16 in four kongs, 40 discards and 3 more
    // are the most that a seat may have as children.
    for (const DrawingBase* place : tiles->getChildren())
      ASSERT_LE(place->getChildren().size(), 14 + 16 + 40 + 3u);
  }
}
