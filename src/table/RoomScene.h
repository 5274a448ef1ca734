#pragma once

#include "core/GameScene.h"
#include "data/GameEvents.h"
#include "effects/PreloadedPictures.h"
#include "effects/RoomCoor.h"
#include "pads/TablePad.h"
#include "results/HandOutcome.h"
#include "table/TablePictures.h"
#include "table/TableSpots.h"
#include "table/TableState.h"
#include "tiles/HandMode.h"

class BroadcastAnimation;
class HandView;
class KickCountdown;
class Seat;
class TuoGuanAni;

// The table's screen. Most commands report an event, to be shown with movements and sounds. showPhase
// works out from TableState what the player may do.
class RoomScene : public GameScene {
 public:
  static constexpr Command<> initIngamePlayer{1};
  static constexpr Command<const Player&> playerEnterGame{2};
  static constexpr Command<const Player&> playerChangeReadyStatu{3};
  static constexpr Command<std::optional<int>> timeOutTip{4};  // seconds; nullopt ends the countdown
  static constexpr Command<const Player&> playerExitGame{5};
  static constexpr Command<> readyStartGame{6};
  static constexpr Command<const CardList&> startGameDealCard{7};
  static constexpr Command<> broadcastDingQue{11};
  static constexpr Command<CardValue> myselfCatchCard{13};
  static constexpr Command<LocalSeat> broadcastCurrentPlayer{14};
  static constexpr Command<CardValue, CardValue> backendBeforeOutCard{15};  // player's tile, server's tile
  static constexpr Command<LocalSeat, CardValue> broadcastOutCard{16};
  static constexpr Command<const MeldMade&> broadcastTakeOperation{17};
  static constexpr Command<LocalSeat, int> broadcastGFXYToTable{18};
  static constexpr Command<> reconnectSuccess{19};
  static constexpr Command<const CardList&> startSwapCard{21};
  static constexpr Command<> clearDesk{23};
  static constexpr Command<const FinalChecks&, const std::optional<HandOutcome>&> gameOver2{24};
  static constexpr Command<LocalSeat, Coins> showChangMoneyAnim{25};
  static constexpr Command<const TileWon&> hu2{26};
  static constexpr Command<const FinalChecks&, const std::optional<HandOutcome>&> gameOver{27};
  static constexpr Command<const TileWon&> hu{28};
  static constexpr Command<const CardList&, const CardList&> serverSwapCardFinish{29};  // hand, new tiles
  static constexpr Command<> backKey{30};
  static constexpr Command<LocalSeat> playBankruptAnim{34};

  RoomScene(const LayoutNode& layout, GameController& controller, const TableState& table);

  void resume() override;
  void pause() override;

  // Updates the pad, the keys, the player's tiles and the clock.
  void showPhase();
  Seat& seat(LocalSeat seat) const { return *m_seats[seat]; }
  HandView& hand() const { return *m_hand; }
  TablePad& pad() const { return *m_pad; }
  // The layer for chat at the seats. Unlike the hand's effects it stays when the table is cleared.
  DrawingBase& chatLayer() const { return *m_chatLayer; }
  // Closes the profile of a player and shows the pad again.
  void deleteRoomUserInfo();
  // Closes the profile because the game goes on. Ignores keys for a moment, as they may be for the profile.
  void closeProfileForGame();

 private:
  struct PhaseRow;
  static const PhaseRow& rowOf(Phase phase);

  void onClose() override;
  void describeMore(nlohmann::json& node) const override;
  void registerCommands();
  Phase phase() const;

  // Phases and keys
  void showHint(Phase phase);
  void showPad(const PhaseRow& row);
  TablePad::Actions actionsOf(const PhaseRow& row);
  HandMode handModeOf(const PhaseRow& row) const;
  bool hasSentSwap(Phase phase) const;
  template <class... Args>
  void request(Command<Args...> command, std::type_identity_t<Args>... args);
  void readyAction();
  void onSwapCertain();
  void onSwapLeft();
  void onSwapRight();
  void onQueClick(Suit suit);
  void onOutCardEvent();
  void onCardLeftEvent();
  void onCardRightEvent();
  void outCardRequest(CardValue card);
  void backEvent();

  // Players
  void seatAllPlayers();
  void seatPlayer(const Player& player);
  void showReadiness(const Player& player);
  void emptySeatOf(const Player& player);
  void showOrHideTimeOutTip(std::optional<int> seconds);
  void setRemoteRoomUserInfo(LocalSeat seat);

  // A hand
  void clearDes();
  void seatForHand(bool withSlide);
  void showStart();
  void showDeal(const CardList& mine);
  void showSwap(const CardList& suggestion);
  void showSwapResult(const CardList& hand, const CardList& received);
  void showSuits();
  void markSuits();
  void showOwnDraw(CardValue card);
  void showDraw(LocalSeat seat);
  void showOtherDiscard(CardValue sent, CardValue discarded);
  void showDiscard(LocalSeat seat, CardValue card);
  void showMeld(const MeldMade& made);
  void showKongMoney(LocalSeat seat, int gangType);
  void showWin(const TileWon& won);
  void showAfterReconnect();
  void showOnlineEnd(const FinalChecks& checks, const std::optional<HandOutcome>& outcome);
  void showSinglePlayerEnd(const FinalChecks& checks, const std::optional<HandOutcome>& outcome);
  void showEnd(const FinalChecks& checks, const std::optional<HandOutcome>& outcome, double resultDelay);

  // Coins
  void showCoinChange(LocalSeat seat, Coins amount);
  void showOwnCoins();
  void showBankruptcy(LocalSeat seat);
  void broadcastUpdateMoney(UpdateUIParam = {});
  void offerCoinsIfNeeded();

  const TableState& m_table;
  TableSpots m_spots;
  RoomCoor m_coor;
  TileSheets m_tileSheets;
  EventSheets m_eventSheets;

  std::array<Seat*, kMahjongPlayerNum> m_seats;
  DrawingBase* m_moneyBg;
  int m_ownCoinChanges = 0;  // how many changes of the player's coins are shown or waiting
  HandView* m_hand = nullptr;
  TuoGuanAni* m_tuoGuanAni;
  TablePad* m_pad;
  DrawingBase* m_chatLayer;
  Own<BroadcastAnimation> m_myBroadcast;
  Ref<KickCountdown> m_timeOutTip;
  Ref<DrawingBase> m_userInfoWindow;
  // The phase and Clock::id. A change ends the pad's timer.
  std::pair<Phase, int> m_shownPhase{Phase::Joining, 0};
};
