#pragma once
#include <array>
#include <functional>
#include <optional>
#include <string>

#include "standin/Accounts.h"
#include "standin/OnlineHand.h"

namespace online {

// What all tables have in common.
struct House {
  Accounts& accounts;
  Luck luck;
  double pace;
  // Seconds since 1970.
  std::function<int64_t()> calendar;
  // These reach a player who is on the line, wherever he is.
  std::function<void(int mid, const std::string& packet)> say;
  std::function<void(int mid)> tellCoins;
  std::string picturesAt{};  // the web address of the house's pictures
};

// Four chairs: who sits on them, who is ready, and one hand after another. The house takes every chair that
// no person wants. Like the hand, the table has no clock.
class Table : Chairs {
 public:
  static constexpr int kType = 1;

  Table(House& house, int roomId, const RoomLevel& level, Millis now);

  int roomId() const { return m_roomId; }
  const RoomLevel& level() const { return m_level; }
  bool isPlaying() const { return m_hand.has_value(); }
  bool hasRoom() const;
  int people() const;
  // The player has a seat here to come to, or to come back to.
  bool keepsSeat(int mid) const { return seatOf(mid) >= 0; }
  bool isDeserted() const;

  // A house player makes room. There must be room.
  void expect(int mid);
  // This house player takes the chair of one who was not asked for. False when there is none.
  bool bringIn(int houseMid);
  // The player, whose seat is kept, has come and is told what there is to see. `userInfo` is his profile.
  void sitDown(int mid, const std::string& userInfo);
  void standUp(int mid);
  void loseLine(int mid);
  // Everything else that a player whose seat is kept says.
  void hear(int mid, const ClientCmdParam& said);
  server::NewMoney balances() const;

  Millis nextStepAt() const;
  // Takes every step that is due by then, each at its time. The other calls happen at this time.
  void advanceTo(Millis now);

 private:
  enum class Sitter {
    House,
    Expected,  // shown to the table, and not yet there
    Present,
    Away,  // without a line
    Left,  // in mid-hand, of his own will
  };
  struct Chair {
    Sitter sitter = Sitter::House;
    int mid = 0;
    std::string userinfo;
    int64_t houseCoins = 0;
    bool isReady = false;
    bool wasAskedFor = false;
    Millis keptUntil = kNever;  // between hands
  };

  int midOf(int seat) const override { return m_chairs[seat].mid; }
  bool isOfHouse(int seat) const override { return m_chairs[seat].sitter == Sitter::House; }
  int64_t coinsOf(int seat) const override;
  void addCoins(int seat, int64_t change) override;
  void say(int seat, const std::string& packet) override;

  int seatOf(int mid) const;
  server::RoomMemberRecord member(int seat) const;
  void seatHousePlayer(int seat);
  void seatHousePlayer(int seat, int which);
  void giveToHouse(int seat);
  void welcome(int seat);
  void welcomeBack(int seat);
  void tellRules(int seat);

  void takeStep();
  void askToPlay(int seat);
  void getReady(int seat);
  void lookAtReadiness();
  int nextHouseSeatToGetReady() const;
  void beginHand();
  void endHandWhenOver();
  void book(server::StopRoundRecord2::Player& result);

  House& m_house;
  int m_roomId;
  const RoomLevel& m_level;
  std::array<Chair, kSeats> m_chairs;
  std::optional<OnlineHand> m_hand;
  int m_dealer = 0;

  Millis m_now;
  Millis m_houseGetsReadyAt = kNever;
  Millis m_lastIsSentAwayAt = kNever;
  Millis m_handBeganAt = 0;
};

}  // namespace online
