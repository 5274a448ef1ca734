#pragma once

#include "data/MahjongCacheData.h"
#include "data/RoomData.h"
#include "data/Texts.h"
#include "dialogs/LoadingView.h"
#include "game/GameFixture.h"
#include "net/SocketManager.h"
#include "pads/TVSimpleRemote.h"
#include "pads/TablePad.h"
#include "results/GameResultWindow.h"
#include "start/StartGameScene.h"
#include "table/RoomController.h"
#include "table/SingleRoomState.h"
#include "tiles/MahjongManager.h"

// A player at the television, who plays whole hands with the remote.
struct TableFixture : GameFixture {
  using GameFixture::GameFixture;

  template <class T>
  static T* findShown() {
    const auto isOne = [](const DrawingBase& drawing) { return dynamic_cast<const T*>(&drawing) != nullptr; };
    return dynamic_cast<T*>(const_cast<DrawingBase*>(Stage::getInstance().findShown(isOne)));
  }
  static RoomController* room() {
    auto* state = dynamic_cast<RoomState*>(StateMachine::getInstance().current());
    return state ? static_cast<RoomController*>(state->getController()) : nullptr;
  }
  static const HandState& hand() { return room()->table().hand; }
  static std::optional<Phase> phase() {
    return room() ? std::optional(phaseOf(room()->table(), myself())) : std::nullopt;
  }
  static MahjongManager& tiles() { return *findShown<MahjongManager>(); }
  bool waitForPhase(Phase wanted, double ms = 20000) {
    return until([&] { return phase() == wanted; }, ms);
  }

  // ---- Going to a table

  void comeToStartScreen(int padKind = TVConfig::compTVRemote) {
    GameFixture::comeToStartScreen();
    usePad(padKind);
  }
  void usePad(int kind) {
    MahjongCacheData::getInstance().setDictKey_IntValue(kMap, kSelectOperation, kind, false);
  }
  void setCoins(Coins coins) {
    servers->setCoins(myself().mid, coins);
    ASSERT_TRUE(until([&] { return myself().money == coins; }));
    pass(3000);
  }
  // Uses the quick start: sits down, ready, in the best room that the coins allow.
  void quickStart() {
    press(Key::Ok);
    ASSERT_TRUE(until([&] { return highlighted().starts_with("room"); }));
    pass(500);
    press(Key::Ok);
    ASSERT_TRUE(until([&] { return room() && room()->table().isJoined && !findShown<LoadingView>(); }));
  }
  void startSinglePlayer(unsigned seed) {
    SingleRoomState::s_seed = seed;
    for (int key = 0; key < 4 && highlighted() != kSinglePlayerButton; ++key) press(kKeyToSinglePlayer);
    ASSERT_EQ(highlighted(), kSinglePlayerButton);
    press(Key::Ok);
    ASSERT_TRUE(until([&] { return phase() == Phase::Ready && !findShown<LoadingView>(); }));
  }

  // ---- Playing

  // Makes the move that the phase asks for, or waits a little if it asks for none.
  void move() {
    switch (phase().value_or(Phase::Joining)) {
      case Phase::Ready:
      case Phase::SwapThree:
      case Phase::AutoPlay:
        return press(Key::Ok);
      case Phase::MissingSuit:
        return press(
            std::array{Key::Left, Key::Down, Key::Right}[hand().recQue.value_or(rules::kCharacters)]);
      case Phase::Claim:
        if (hand().offer.huParam) return press(Key::Ok);
        return press(hand().offer.pengParam || findShown<TVSimpleRemote>() ? Key::Left : Key::Right);
      case Phase::Discard:
        return discard();
      default:
        return pass(200);
    }
  }
  // Plays until the result shows. Calls `look` before each move.
  void playHand(const std::function<void()>& look = [] {}) {
    for (int moves = 0; moves < 5000 && room() && !findShown<GameResultWindow>() && !HasFailure(); ++moves) {
      look();
      move();
    }
    ASSERT_TRUE(findShown<GameResultWindow>());
    pass(300);
  }
  void playUntil(const std::function<bool()>& condition) {
    for (int moves = 0; moves < 5000 && room() && !condition(); ++moves) {
      if (findShown<GameResultWindow>()) {
        press(Key::Ok);
      } else {
        move();
      }
    }
    ASSERT_TRUE(room() && condition());
  }

  // Returns to the start screen by the back key alone, however long a hand still takes.
  bool returnToStartScreen() {
    const auto isHome = [] { return findShown<StartGameScene>() && !findShown<CustomNode>(); };
    for (int key = 0; key < 600 && !isHome(); ++key) press(Key::Back), pass(myself().isIngame ? 2000 : 600);
    return isHome();
  }

  // ---- Checks

  // Waits until the game knows the account's coins, if need be until a hand that the player has left is over.
  // Opens a lost connection again, which may lead back to that hand.
  bool waitForAccountCoins() {
    constexpr double kLongestHand = 600'000;
    const SocketManager& connection = SocketManager::getInstance();
    const auto isTrue = [&] { return myself().money == accountCoins(); };
    until([&] { return isTrue() || !connection.isLoggedIn(); }, kLongestHand);
    if (!connection.isLoggedIn()) pressAndSettle({Key::Menu});
    return returnToStartScreen() && until(isTrue, kLongestHand);
  }

  // Checks that the screen shows the tiles of `hand()`, and that there are 108 in all.
  void expectConsistentTable() {
    ASSERT_TRUE(lookAlike(tiles().shownTiles(), hand().tiles));
    if (!hand().isRunning || !hand().leftcard) return;
    size_t count = *hand().leftcard;
    for (const TableTiles::Seat& seat : hand().tiles.seats) {
      count += seat.hand.size() + seat.discards.size();
      for (const TableTiles::Meld& meld : seat.melds) count += meld.opreatType == PUNG ? 3 : 4;
    }
    // Winners may share a tile.
    const auto winners =
        std::ranges::count_if(hand().tiles.seats, [](const auto& seat) { return seat.huCard != 0; });
    EXPECT_TRUE(count + winners >= 108 && count + (winners > 0) <= 108)
        << count << " tiles, winners " << winners;
  }
  // Like expectConsistentTable(), and checks that the tiles never had to be laid anew.
  void expectTableWithoutCorrections() {
    expectConsistentTable();
    EXPECT_EQ(tiles().correctedSeats(), 0);
  }
  Coins accountCoins() { return servers->coinsOf(myself().mid); }
  static Coins totalCoins() {
    Coins sum = 0;
    for (const auto& player : PlayerManager::getInstance().playerList()) sum += player->money;
    return sum;
  }

 private:
  static constexpr const char* kSinglePlayerButton = "game_console_btn";
  static constexpr Key kKeyToSinglePlayer = Key::Down;

  // Discards the tile with the fewest neighbours, if the hand allows it.
  void discard() {
    const CardList& cards = hand().tiles.seats[kSeatMine].hand;
    const auto usefulness = [&](CardValue card) {
      int sum = suitOf(card) == hand().tiles.dingQueType ? -100 : 0;
      for (const CardValue other : cards) sum += std::max(0, 3 - std::abs(other - card));
      return sum;
    };
    const CardValue leastUseful = std::ranges::min(cards, {}, usefulness);
    for (int key = 0; key < kMahjongMaxNum && !myself().isHu && tiles().raisedCard() != leastUseful; ++key) {
      if (phase() != Phase::Discard) return;
      press(Key::Left);
    }
    press(Key::Ok);
  }
};

// Checks that no message causes tiles to be laid anew, except at a new table and while the player's discard
// waits for the server's answer.
struct CorrectionCheck : Object {
  CorrectionCheck() {
    EventDispatcher::getInstance().registerEvent(SocketManager::s_serverMsg, this,
                                                 &CorrectionCheck::onMessage);
  }

 private:
  // Called before the table handles the message.
  void onMessage(ServerMsg) {
    MahjongManager* shown = TableFixture::room() ? TableFixture::findShown<MahjongManager>() : nullptr;
    if (!shown) return;
    if (m_table == shown && !m_isDiscardAwaited) {
      EXPECT_EQ(shown->correctedSeats(), m_correctedSeats);
    }
    m_table = shown;
    m_correctedSeats = shown->correctedSeats();
    m_isDiscardAwaited = TableFixture::hand().beforeServerOutCardValue != 0;
  }

  Ref<MahjongManager> m_table;
  int m_correctedSeats = 0;
  bool m_isDiscardAwaited = false;
};
